#pragma once

#include "hud/game_button.h"

namespace game {

// Opens the chat, as the key M does.
class ChatButton : public GameButton {
public:
    void OnFrame() override;
};

}  // namespace game
