#pragma once

#include "engine/objects/component.h"
#include "engine/physics/contact.h"

namespace game {

// Tells whether the trigger volume on its object touches anything. What has gone is noticed one physics step
// later.
class Trigger : public Component, public TriggerListener {
public:
    bool Collides() const { return collides; }

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnTriggerStay(const Ref<Collider>& other) override;

private:
    bool collides = false;
    bool stayReported = false;
};

}  // namespace game
