#pragma once

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/ConstraintSolver/btConeTwistConstraint.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <vector>

#include "engine/physics/double3.h"
#include "engine/physics/solid_shape.h"

namespace game {

class Collider;

// What the simulation keeps for each rigid body.
struct BodyState {
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };
    struct Part {
        // Null once it has left the body.
        Collider* collider;
        std::unique_ptr<SolidShape> solid;
        // Where it lies in the space of the body's object.
        Frame place;
    };
    std::vector<Part> parts;
    // The compound shape of a body with several parts, in their order. A single part stands for itself:
    // Bullet has continuous collision detection only for such bodies.
    std::unique_ptr<btCompoundShape> shape;
    std::unique_ptr<btRigidBody> body;
    // Where Bullet's body lies in the space of the object: at the centre of mass.
    Frame centre;
    Vector3 inertia;

    // The body's place among the simulation's bodies.
    int listPlace = -1;
    int layer = -1;
    bool simulated = false;
    // Parts, mass or flags have changed; the object has been placed; velocities were set; what pulls at it is
    // another force now.
    bool changed = true;
    bool moved = true;
    bool pushed = false;
    bool pulled = false;
    // The velocity before the step in progress.
    Vector3 speedBefore;
    // Where its object was before the last step that moved it, and after.
    Pose before;
    Pose after;
};

struct JointState {
    // The joint's place among the simulation's joints.
    int listPlace = -1;
    std::unique_ptr<btConeTwistConstraint> constraint;
    // How the connected body's object lay at the moment of connecting, seen from the joint's.
    bool connected = false;
    Quaternion turn;
    Vector3 anchor;
    bool changed = true;
};

}  // namespace game
