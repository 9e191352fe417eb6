/*
 * Finds colliders by ray, swept sphere or overlap, using a tree of boxes to narrow the choice
 * before the exact shapes are tested. Adding or moving a collider only puts it on the moved list.
 * Update works through that list, bringing shapes up to date and entering, changing or removing
 * their leaves. CastRay calls it before walking the tree, which is why it can read the stored
 * shapes directly.
 */
#include "engine/physics/collider_tree.h"

#include "engine/physics/collider_state.h"

namespace game {

namespace {

// The boxes of the tree are this much larger, so that small movements don't change it.
constexpr float margin = 0.05f;

bool IsSeen(const Collider& collider, int mask) {
    return (Layers::MaskOf(collider.GetObject().Layer()) & mask) != 0;
}

RayHit MakeHit(const Double3& point, const Double3& normal, double distance, Collider* collider) {
    return {point.ToVector(), normal.ToVector(), float(distance), Ref<Collider>(collider)};
}

}  // namespace

ColliderTree::~ColliderTree() {
    tree.clear();
}

btDbvtVolume ColliderTree::VolumeOf(const Region& bounds) {
    const Vector3 low = bounds.low.ToVector();
    const Vector3 high = bounds.high.ToVector();
    return btDbvtVolume::FromMM({low.x, low.y, low.z}, {high.x, high.y, high.z});
}

void ColliderTree::Add(Collider& collider) {
    MarkMoved(collider);
}

void ColliderTree::Remove(Collider& collider) {
    ColliderState& state = *collider.state;
    if (state.leaf) tree.remove(std::exchange(state.leaf, nullptr));
    // The slot is emptied, not erased, because the other colliders on the list remember their
    // places by index.
    if (state.movedPlace >= 0) moved[std::exchange(state.movedPlace, -1)] = nullptr;
}

void ColliderTree::MarkMoved(Collider& collider) {
    // Once on the list is enough, however often the collider moves before the next update.
    if (collider.state->movedPlace >= 0) return;
    collider.state->movedPlace = int(moved.size());
    moved.push_back(&collider);
}

void ColliderTree::Update() {
    // The length is read each time: describing a shape may move something.
    for (size_t i = 0; i < moved.size(); ++i) {
        if (!moved[i]) continue;
        Collider& collider = *moved[i];
        ColliderState& state = *collider.state;
        // Reset before the shape is asked for: if describing it moves this collider again, it goes
        // back on the end of the list and this same loop reaches it.
        state.movedPlace = -1;
        const ColliderShape& shape = collider.Shape();
        // An empty shape or one with bounds that aren't finite stays out of the tree until it is
        // marked again.
        if (!shape.IsSomewhere()) {
            if (state.leaf) tree.remove(std::exchange(state.leaf, nullptr));
            continue;
        }
        btDbvtVolume volume = VolumeOf(shape.bounds);
        if (state.leaf) {
            // The leaf changes only when the new bounds leave its enlarged box. A side from 0 to 1
            // is entered as -0.05 to 1.05, so a move of 0.03 costs nothing.
            tree.update(state.leaf, volume, margin);
        } else {
            volume.Expand({margin, margin, margin});
            state.leaf = tree.insert(volume, &collider);
        }
    }
    moved.clear();
}

std::optional<RayHit> ColliderTree::CastRay(Vector3 from, const Double3& way, int mask) {
    const Double3 origin(from);
    const double length = way.Length();
    if (!(length > 0) || !way.IsFinite() || !origin.IsFinite()) return std::nullopt;
    Update();

    const Double3 direction = way * (1 / length);
    const RaySlabs slabs(origin, direction);
    double reach = length;
    Double3 normal;
    Collider* nearest = nullptr;
    open.clear();
    if (tree.m_root) open.push_back(tree.m_root);
    while (!open.empty()) {
        const btDbvtNode* const node = open.back();
        open.pop_back();
        // Each hit shortens the reach, so boxes that begin beyond the nearest hit so far are
        // skipped with all that is in them.
        if (slabs.Enter(node->volume.Mins(), node->volume.Maxs(), reach) > reach) continue;
        if (node->isleaf()) {
            Collider& collider = *static_cast<Collider*>(node->data);
            if (IsSeen(collider, mask) && collider.state->shape.CastRay(origin, direction, reach, normal)) {
                nearest = &collider;
            }
        } else {
            open.push_back(node->childs[0]);
            open.push_back(node->childs[1]);
        }
    }
    if (!nearest) return std::nullopt;
    return MakeHit(origin + direction * reach, normal, reach, nearest);
}

std::optional<RayHit> ColliderTree::CastSphere(Vector3 from, float radius, const Double3& way, int mask) {
    const Double3 origin(from);
    const double length = way.Length();
    if (!(length > 0) || !(radius >= 0) || !way.IsFinite() || !origin.IsFinite()) return std::nullopt;

    // A capsule with both ends in one place is a sphere.
    const Capsule sphere{origin, origin, radius};
    const Region start = sphere.Around();
    Region region = start;
    region.Include(start.low + way);
    region.Include(start.high + way);
    // Here the reach is a share of the way, not metres: 0.25 of a way of 10 is reported as 2.5.
    double reach = 1;
    Gap gap;
    Collider* nearest = nullptr;
    EachIn(region, [&](Collider& collider) {
        if (!IsSeen(collider, mask)) return;
        EachPiece(collider.state->shape, region, [&](const Piece& piece) {
            // Pieces that the sphere already touches at the start don't stop it, so it can move
            // off a wall it rests against. This goes piece by piece: other triangles of the same
            // mesh can still be hit.
            if (Nearest(origin, origin, piece).distance <= radius) return;
            if (Sweep(sphere, way, piece, reach, gap)) nearest = &collider;
        });
    });
    if (!nearest) return std::nullopt;
    return MakeHit(gap.point, gap.normal, reach * length, nearest);
}

std::vector<Ref<Collider>> ColliderTree::OverlapSphere(Vector3 centre, float radius, int mask) {
    // Filled in directly in world terms, without Place, since there is no object behind it.
    ColliderShape sphere;
    sphere.kind = ColliderShape::Kind::Sphere;
    sphere.from = sphere.to = Double3(centre);
    sphere.worldRadius = radius;
    sphere.bounds = Capsule{sphere.from, sphere.to, radius}.Around();
    std::vector<Ref<Collider>> all;
    // A negative or NaN radius or a centre that isn't finite gives an empty list; a radius of zero
    // is allowed and tests a point.
    if (!(radius >= 0) || !sphere.IsSomewhere()) return all;
    EachIn(sphere.bounds, [&](Collider& collider) {
        if (IsSeen(collider, mask) && Touch(sphere, collider.state->shape))
            all.push_back(Ref<Collider>(&collider));
    });
    return all;
}

}  // namespace game
