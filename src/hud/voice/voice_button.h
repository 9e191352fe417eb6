#pragma once

#include "hud/game_button.h"

namespace game {

// Push-to-talk: held while the player speaks. The key V does the same, side by side with the finger.
class VoiceButton : public GameButton {
public:
    void OnFrame() override;
};

}  // namespace game
