/*
 * Keeps a list in which each object knows its own index, so that leaving needs no search and
 * shifts nothing. Remove leaves null slots behind, and CloseGaps drops them and renumbers before
 * Move works with positions.
 */
#include "engine/objects/object_list.h"

#include <algorithm>

#include "engine/objects/object.h"

namespace game {

void ObjectList::Add(Object& object) {
    object.place = int(objects.size());
    objects.push_back(Ref<Object>(&object));
}

void ObjectList::Remove(Object& object) {
    if (size_t(object.place) + 1 == objects.size()) {
        objects.pop_back();
    } else {
        objects[size_t(object.place)] = nullptr;
        hasGaps = true;
    }
}

void ObjectList::Move(Object& object, int index) {
    if (hasGaps) CloseGaps();
    // Read after the gaps are closed, since closing renumbers; with 3 objects, index 9 becomes 2.
    const int from = object.place, to = std::clamp(index, 0, int(objects.size()) - 1);
    const auto at = objects.begin();
    if (from < to) {
        std::rotate(at + from, at + from + 1, at + to + 1);
    } else {
        std::rotate(at + to, at + from, at + from + 1);
    }
    for (int i = std::min(from, to); i <= std::max(from, to); ++i) objects[size_t(i)].Kept()->place = i;
}

void ObjectList::CloseGaps() const {
    hasGaps = false;
    std::erase_if(objects, [](const Ref<Object>& object) { return !object.Kept(); });
    for (size_t i = 0; i < objects.size(); ++i) objects[i].Kept()->place = int(i);
}

}  // namespace game
