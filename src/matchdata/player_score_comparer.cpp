#include "matchdata/player_score_comparer.h"

#include <algorithm>

#include "matchdata/player_properties_extensions.h"

namespace game {

static int CompareNumbers(int x, int y) {
    return (x > y) - (x < y);
}

int PlayerScoreComparer::Compare(const RoomPlayer& x, const RoomPlayer& y) const {
    const int byScore =
        CompareNumbers(PlayerPropertiesExtensions::GetScore(x), PlayerPropertiesExtensions::GetScore(y));
    if (byScore != 0) return byScore;
    return CompareNumbers(PlayerPropertiesExtensions::GetDeaths(y), PlayerPropertiesExtensions::GetDeaths(x));
}

std::vector<RoomPlayer> PlayerScoreComparer::Order(std::vector<RoomPlayer> players) const {
    std::stable_sort(players.begin(), players.end(),
                     [this](const RoomPlayer& x, const RoomPlayer& y) { return Compare(x, y) > 0; });
    return players;
}

}  // namespace game
