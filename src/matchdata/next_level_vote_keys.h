#pragma once

#include <string>
#include <vector>

#include "room/room.h"

namespace game {

// The vote for the next level, as the room keeps it. Levels are known by the names of their assets.
struct NextLevelVoteKeys {
    // The levels to vote for, and the votes. InvalidOperationException when the room has none yet.
    static std::vector<std::string> GetVoteLevels(const Room& room);
    static std::string GetNextLevel(const Room& room);
    // Whether a level can be voted for. False before there is a vote.
    static bool IsVoteLevel(const Room& room, const std::string& level);
    static void SetVoteLevels(RoomTable& batch, const std::vector<std::string>& levels);
    static void SetNextLevel(RoomTable& batch, const std::string& level);
};

}  // namespace game
