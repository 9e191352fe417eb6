#include "matchdata/next_level_vote_keys.h"

#include <algorithm>

#include "engine/base/error.h"

namespace game {

static constexpr const char* voteLevelsKey = "next_levels";
static constexpr const char* nextLevelKey = "next_level";

std::vector<std::string> NextLevelVoteKeys::GetVoteLevels(const Room& room) {
    const RoomValue* found = room.Properties().Find(voteLevelsKey);
    if (!found) throw InvalidOperationException("Can't retrive vote levels, is empty");
    const auto& table = found->As<RoomTable>();
    std::vector<std::string> levels;
    for (int32_t i = 0; i < table.Size(); ++i) levels.push_back(table.Get(i, std::string()));
    return levels;
}

bool NextLevelVoteKeys::IsVoteLevel(const Room& room, const std::string& level) {
    if (!room.Properties().Has(voteLevelsKey)) return false;
    const std::vector<std::string> levels = GetVoteLevels(room);
    return std::ranges::find(levels, level) != levels.end();
}

void NextLevelVoteKeys::SetVoteLevels(RoomTable& batch, const std::vector<std::string>& levels) {
    RoomTable table;
    for (size_t i = 0; i < levels.size(); ++i) table.Set(int32_t(i), levels[i]);
    batch.Set(voteLevelsKey, std::move(table));
}

std::string NextLevelVoteKeys::GetNextLevel(const Room& room) {
    const RoomValue* found = room.Properties().Find(nextLevelKey);
    if (!found) throw InvalidOperationException("Can't retrive next level, is empty");
    return found->As<std::string>();
}

void NextLevelVoteKeys::SetNextLevel(RoomTable& batch, const std::string& level) {
    batch.Set(nextLevelKey, level);
}

}  // namespace game
