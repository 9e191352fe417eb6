#pragma once

#include <memory>
#include <string>

namespace game {

class OrvexFriend;
class OrvexPlayer;

// What a player is doing, in one line.
struct PlayerStatusText {
    static std::string GetStatusText(const OrvexPlayer& player);
};

// Orders players by how likely they are to answer: those who are online above those who are away, and both
// above all others. Names decide between equals. None is below everybody.
//
// A status can change on another thread at any time: sort with std::stable_sort, which stands that.
struct FriendComparer {
    // Below 0 when a comes first in ascending order, 0 when both are equal.
    static int Compare(const std::shared_ptr<OrvexFriend>& a, const std::shared_ptr<OrvexFriend>& b);
};

}  // namespace game
