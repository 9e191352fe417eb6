#pragma once

#include "core/world/team.h"

namespace game {

// How a match ended.
struct RoundOutcome {
    bool IsDraw = false;
    bool IsGiveUp = false;
    // The team that has won; None for a draw.
    game::Team Team = game::Team::None;

    static RoundOutcome Win(game::Team team) { return {false, false, team}; }
    static RoundOutcome Draw() { return {true, false, game::Team::None}; }
};

}  // namespace game
