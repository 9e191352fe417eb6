#pragma once

#include <map>

#include "core/world/team.h"

namespace game {

class Room;

// The points of both teams, as this client knows them. The master writes them into the room, and everybody
// counts along: what a lying master has written the next one puts right.
class TeamScores {
public:
    // Takes over what the room tells: for whoever comes, or comes back.
    void Adopt(const Room& room);
    // Called when the room tells of another score.
    void OnChanged(const Room& room, Team team);
    // A point that the master has yet to write down. Points come in the same order to all: whoever becomes
    // master knows exactly what the last one has left out.
    void Expect(Team team) { ++scores[team].uncounted; }
    // Called by a new master.
    void PutRight(Room& room);

private:
    struct Score {
        int known = 0;
        int uncounted = 0;
    };
    std::map<Team, Score> scores;
};

}  // namespace game
