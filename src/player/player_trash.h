#pragma once

#include <map>

#include "core/singleton.h"

namespace game {

class Animator;
class BipedMap;
class SkinnedMeshLodGroup;

// Keeps the rigs that players don't show: neither animated nor drawn. Each must be registered first, and
// comes back to where it was then. KeyNotFoundException for any other.
class PlayerTrash : public LazySingleton<PlayerTrash> {
public:
    void Register(const Ref<BipedMap>& rig);
    void Drop(const Ref<BipedMap>& rig);
    void Return(const Ref<BipedMap>& rig);

private:
    struct Entry {
        Ref<Animator> animator;
        Ref<SkinnedMeshLodGroup> lodGroup;
        Ref<Object> parent;
    };
    void Move(const Ref<BipedMap>& rig, bool isShown);

    std::map<const BipedMap*, Entry> entries;
};

}  // namespace game
