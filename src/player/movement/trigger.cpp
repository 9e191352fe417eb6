/*
 * Turns the reports of the physics engine into a flag that lasts as long as they keep coming.
 */
#include "player/movement/trigger.h"

#include <utility>

#include "engine/physics/rigid_body.h"

namespace game {

void Trigger::OnCreate() {
    // Volumes report only what a body carries.
    const Ref<RigidBody> body = GetObject().Add<RigidBody>();
    body->SetKinematic(true);
    body->SetGravity(false);
    body->SetMass(0);
}

void Trigger::OnPhysicsStep() {
    // After the last report, the first step still gives true and clears the mark, and the second
    // gives false.
    collides = std::exchange(stayReported, false);
}

void Trigger::OnTriggerStay(const Ref<Collider>& other) {
    collides = stayReported = true;
}

}  // namespace game
