#include "match/team_scores.h"

#include <algorithm>

#include "matchdata/room_properties_extensions.h"

namespace game {

// So many points may fall in one frame of the master's.
static constexpr int mostAtOnce = 5;

void TeamScores::Adopt(const Room& room) {
    for (const Team team : {Team::Ct, Team::Tr})
        scores[team] = {.known = RoomPropertiesExtensions::GetTeamScore(room, team)};
}

void TeamScores::OnChanged(const Room& room, Team team) {
    Score& score = scores[team];
    const int now = RoomPropertiesExtensions::GetTeamScore(room, team);
    if (now < score.known || now > score.known + score.uncounted + mostAtOnce) return;
    score.uncounted = std::max(score.uncounted - (now - score.known), 0);
    score.known = now;
}

void TeamScores::PutRight(Room& room) {
    for (auto& [team, score] : scores) {
        score.known += std::exchange(score.uncounted, 0);
        const int missing = score.known - RoomPropertiesExtensions::GetTeamScore(room, team);
        if (missing != 0) RoomPropertiesExtensions::AddScore(room, team, missing);
    }
}

}  // namespace game
