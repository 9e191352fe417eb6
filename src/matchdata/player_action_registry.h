#pragma once

#include "matchdata/player_action.h"

namespace game {

// All actions on other players, one of each kind.
struct PlayerActionRegistry {
    // Null when there is none of that kind.
    static const IPlayerAction* GetAction(PlayerActionType id);
    // Begins it and doesn't wait. Does nothing when there is no such action.
    static void ExecuteAction(PlayerActionType id, const RoomPlayer& player);
};

}  // namespace game
