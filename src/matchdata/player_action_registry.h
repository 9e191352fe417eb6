#pragma once

#include "matchdata/player_action.h"

namespace game {

// All actions on other players, one of each kind.
struct PlayerActionRegistry {
    // The action of a kind; null when there is none.
    static const IPlayerAction* GetAction(PlayerActionType id);
    // Begins an action and doesn't wait. Does nothing when there is no such action.
    static void ExecuteAction(PlayerActionType id, const RoomPlayer& player);
};

}  // namespace game
