#pragma once

#include <vector>

#include "engine/base/ref.h"

namespace game {

class Object;

// The children of an object, or the roots of a scene, in their order. Whoever leaves leaves a gap, which is
// closed when somebody looks: a long list can be emptied one by one, from any end.
class ObjectList {
public:
    const std::vector<Ref<Object>>& All() const {
        if (hasGaps) CloseGaps();
        return objects;
    }
    // Adds an object at the end.
    void Add(Object& object);
    void Remove(Object& object);
    void Move(Object& object, int index);
    void Clear() { objects.clear(), hasGaps = false; }

private:
    void CloseGaps() const;

    mutable std::vector<Ref<Object>> objects;
    mutable bool hasGaps = false;
};

}  // namespace game
