#pragma once

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

#include "engine/physics/collider.h"
#include "engine/physics/pieces.h"

namespace game {

// A bounding volume hierarchy (BVH) of all colliders that are switched on. Colliders tell when they have
// moved or changed; that is made good at the next query, and costs nothing for what stands still.
class ColliderTree {
public:
    ColliderTree() = default;
    ColliderTree(const ColliderTree&) = delete;
    ~ColliderTree();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void MarkMoved(Collider& collider);
    // Takes over what has moved, as each query does.
    void Update();

    std::optional<RayHit> CastRay(Vector3 origin, const Double3& way, int mask);
    std::optional<RayHit> CastSphere(Vector3 origin, float radius, const Double3& way, int mask);
    std::vector<Ref<Collider>> OverlapSphere(Vector3 centre, float radius, int mask);

    // Visits the colliders whose boxes meet a region. The visit must not add or remove any.
    template <class F>
    void EachIn(const Region& region, F&& visit) {
        Update();
        open.clear();
        if (tree.m_root) open.push_back(tree.m_root);
        const btDbvtVolume volume = VolumeOf(region);
        while (!open.empty()) {
            const btDbvtNode* const node = open.back();
            open.pop_back();
            if (!Intersect(node->volume, volume)) continue;
            if (node->isleaf()) {
                visit(*static_cast<Collider*>(node->data));
            } else {
                open.push_back(node->childs[1]);
                open.push_back(node->childs[0]);
            }
        }
    }

private:
    static btDbvtVolume VolumeOf(const Region& bounds);

    btDbvt tree;
    std::vector<Collider*> moved;
    std::vector<const btDbvtNode*> open;
};

}  // namespace game
