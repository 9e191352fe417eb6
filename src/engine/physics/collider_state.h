#pragma once

#include <BulletCollision/CollisionDispatch/btCollisionObject.h>

#include "engine/base/ref.h"
#include "engine/physics/collider_shape.h"
#include "engine/physics/solid_shape.h"

struct btDbvtNode;

namespace game {

class Collider;
class RigidBody;

// What this module keeps for each collider.
struct ColliderState {
    // Read it through Collider::Shape, unless the tree is up to date.
    ColliderShape shape;
    bool described = false;
    bool placed = false;

    // The collider's leaf in the tree of colliders, and its place in the list of moved ones.
    btDbvtNode* leaf = nullptr;
    int movedPlace = -1;

    // What a solid collider without a rigid body is to the simulation: a part of the level.
    struct Fixed {
        explicit Fixed(const ColliderShape& shape) : solid(shape, false), scale(shape.scale) {}
        SolidShape solid;
        Double3 scale;
        btCollisionObject object;
    };
    std::unique_ptr<Fixed> fixed;
    // The body that has taken it for a part.
    RigidBody* owner = nullptr;
    // The collider's place in the simulation's list of changed colliders.
    int changedPlace = -1;
    // Whether its form has changed, not just its place.
    bool reshaped = false;

    // The collider's place in the list of triggers; those of players' bones come and go with every shot.
    int triggerPlace = -1;
    // What this trigger has reported to have entered it.
    std::vector<Ref<Collider>> inside;
};

}  // namespace game
