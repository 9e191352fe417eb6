#pragma once

#include "engine/objects/component.h"

namespace game {

// What a path in a file means: the target itself, or if that is an object the first component on it that
// fits. With a number it is the n-th such component.
template <class F>
Ref<RefTarget> FindPart(RefTarget& target, F&& fits, int number = 1) {
    if (number == 1 && fits(target)) return Ref<RefTarget>(&target);
    const Object* object = dynamic_cast<Object*>(&target);
    for (int i = 0; object && i < object->ComponentCount(); ++i) {
        const Ref<Component>& part = object->ComponentAt(i);
        if (fits(*part) && --number == 0) return part;
    }
    return nullptr;
}

}  // namespace game
