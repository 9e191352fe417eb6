#pragma once

#include "engine/objects/component.h"

namespace game {

// Copies the object of a component, as the last child of the same parent or of another one. Returns the
// component that stands in the copy where the given one stands.
Ref<Component> CopyBeside(const Component& original, const Ref<Object>& parent);

template <class T>
Ref<T> CopyBeside(const Ref<T>& original) {
    return Ref<T>(static_cast<T*>(CopyBeside(*original, original->GetObject().Parent()).Kept()));
}
template <class T>
Ref<T> CopyBeside(const Ref<T>& original, const Ref<Object>& parent) {
    return Ref<T>(static_cast<T*>(CopyBeside(*original, parent).Kept()));
}

}  // namespace game
