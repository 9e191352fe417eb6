#pragma once

#include <vector>

#include "social/actions/friend_action.h"

namespace game {

// Make the parts of FriendActions.
std::vector<FriendAction> MakeRelationshipActions();
std::vector<FriendAction> MakeLobbyActions();

}  // namespace game
