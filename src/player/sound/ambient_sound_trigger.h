#pragma once

#include "engine/objects/component.h"
#include "engine/physics/contact.h"

namespace game {

class CharacterMover;

// The body that tells ambient zones when it comes and goes. Every player has one; only that of the player
// through whose eyes one looks is active.
class AmbientSoundTrigger : public Component, public TriggerListener {
public:
    // Makes the trigger below the player's body, and as large.
    static Ref<AmbientSoundTrigger> Create(const CharacterMover& character);

    void OnTriggerEnter(const Ref<Collider>& other) override;
    void OnTriggerLeave(const Ref<Collider>& other) override;
};

}  // namespace game
