#pragma once

#include "hud/game_button.h"

namespace game {

// Shows the scoreboard while it is held. So does the key Tab.
class StatisticsButton : public GameButton {
public:
    void OnFrame() override;
};

}  // namespace game
