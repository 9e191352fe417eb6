#pragma once

#include "engine/objects/component.h"

namespace game {

struct PlayerInputs;

// Key bindings: what keyboard and mouse say. W A S D walk, shift slowly; control crouches, space jumps; the
// mouse looks, fires and aims; 1 to 8 are the slots; R reloads, E acts and picks up, G drops, F looks at the
// weapon.
class KeyboardControl : public Component {
public:
    PlayerInputs GetPlayerInputs() const;
};

}  // namespace game
