/*
 * Clones the object of a component and finds the counterpart in the clone by the index among its
 * components.
 */
#include "ui/lists/copy_beside.h"

namespace game {

Ref<Component> CopyBeside(const Component& original, const Ref<Object>& parent) {
    const Object& object = original.GetObject();
    const Ref<Object> copy = object.Clone(parent);
    for (int i = 0; i < object.ComponentCount(); ++i) {
        if (object.ComponentAt(i).Kept() == &original) return copy->ComponentAt(i);
    }
    return nullptr;
}

}  // namespace game
