#pragma once

#include "core/world/team.h"
#include "room/room_player.h"

namespace game {

// Why somebody was the most valuable player of a round.
enum class MvpReason : uint8_t { None, PlantingBomb, DefusingBomb, MostEliminations };

// How a round ended.
struct RoundWinInfo {
    game::Team Team = game::Team::None;
    // The best player; nobody when there is none, or when they have left.
    RoomPlayer MvpPlayer;
    MvpReason MvpCode = MvpReason::None;
};

}  // namespace game
