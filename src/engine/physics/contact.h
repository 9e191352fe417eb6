#pragma once

#include <string>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace game {

class Collider;

// A collision: a body has begun to touch another collider. A record of its own: it may be kept for as long as
// anybody likes.
struct Contact {
    struct Point {
        Vector3 point;
        // The surface normal, away from the other collider.
        Vector3 normal;
    };

    Ref<Collider> collider;
    // The tag of its object at the contact.
    std::string tag;
    // The points of contact, at least one.
    std::vector<Point> points;
    // The velocity of the body against the other one, before they struck.
    Vector3 relativeVelocity;
};

// What components implement to hear of contacts. Reports come from the physics step, on active objects only,
// also to disabled components.
class ContactListener {
public:
    virtual ~ContactListener() = default;
    // Called once for each new pair of colliders, on the object that holds the rigid body.
    virtual void OnContact(const Contact& contact) = 0;
};

// What components implement to hear what enters and leaves trigger volumes, on the object that holds the
// trigger collider. One of the two colliders must belong to a rigid body or a mover.
//
// Every enter has its leave, also when either side is switched off or destroyed: the reference then reads as
// missing.
class TriggerListener {
public:
    virtual ~TriggerListener() = default;
    virtual void OnTriggerEnter(const Ref<Collider>& other) {}
    // Called in every physics step while they touch, the first one included.
    virtual void OnTriggerStay(const Ref<Collider>& other) {}
    virtual void OnTriggerLeave(const Ref<Collider>& other) {}
};

}  // namespace game
