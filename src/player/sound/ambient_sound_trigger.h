#pragma once

#include "engine/objects/component.h"

namespace game {

class CharacterMover;

// The body that ambient zones feel. Every player has one; only that of the player through whose eyes one
// looks is active.
class AmbientSoundTrigger : public Component {
public:
    // Below the player's body, and as large.
    static Ref<AmbientSoundTrigger> Create(const CharacterMover& character);
};

}  // namespace game
