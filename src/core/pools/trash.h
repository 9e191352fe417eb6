#pragma once

#include <vector>

#include "core/singleton.h"

namespace game {

// Keeps objects out of sight that will come back to their parents, such as the detail levels of a character
// that are not shown. A parked object is inactive, below this one, and remembered under the parent that it
// came from. It goes with the scene.
class Trash : public LazySingleton<Trash> {
public:
    // Parks an object that has a parent. One that is already parked stays as it is.
    void Drop(const Ref<Object>& itemTransform);
    // Puts the item under the parent and activates it. Fails when nothing was ever parked from that parent.
    void Return(const Ref<Object>& item, const Ref<Object>& parent);
    bool Contains(const Ref<Object>& item, const Ref<Object>& parent);
    // Everything that came from the parent, in the order in which it was dropped. None is a warning only.
    void ReturnAll(const Ref<Object>& parent);

private:
    struct Items {
        Ref<Object> parent;
        std::vector<Ref<Object>> items;
    };
    std::vector<Items>::iterator Find(const Ref<Object>& parent);

    std::vector<Items> itemsByParent;
};

}  // namespace game
