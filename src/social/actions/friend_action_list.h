#pragma once

#include <vector>

#include "social/actions/friend_action.h"

namespace game {

// What FriendActions is made of.
std::vector<FriendAction> MakeRelationshipActions();
std::vector<FriendAction> MakeLobbyActions();

}  // namespace game
