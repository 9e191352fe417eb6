#pragma once

#include <vector>

#include "matchdata/player_score_comparer.h"

namespace game {

// How far each player is: the number of their rung, which is also their score. The ladder's length means that
// they have won. Every client works that out from the same calls and keeps it in its own copy of the
// player's properties; nothing here is sent.
struct ArmsRaceLevels {
    static int GetLevel(const RoomPlayer& player);
    // Seconds of RoomClient::Time.
    static double GetLevelChangeTime(const RoomPlayer& player);
    // With the weapon of their rung. Only their own client knows.
    static int GetWeaponKills(const RoomPlayer& player);
    // Gives the new number.
    static int AddWeaponKill(const RoomPlayer& player);

    // From the first kill on again. This client's listeners hear of the new score as if it had come from the
    // room, when all of it is known.
    static void SetLevel(const RoomPlayer& player, int level, double time);
};

// The higher rung first; among equals who was there earlier.
class ArmsRacePlayerComparer : public PlayerScoreComparer {
public:
    int Compare(const RoomPlayer& x, const RoomPlayer& y) const override;
};

}  // namespace game
