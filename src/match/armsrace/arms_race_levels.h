#pragma once

#include <vector>

#include "matchdata/player_score_comparer.h"

namespace game {

// How far each player of an arms race is: the number of their rung, which is also their score. The ladder's
// length means that they have won. Every client works that out from the same calls and keeps it in its own
// copy of the player's properties; nothing here is sent.
struct ArmsRaceLevels {
    static int GetLevel(const RoomPlayer& player);
    // When the player came to their rung, in seconds of RoomClient::Time.
    static double GetLevelChangeTime(const RoomPlayer& player);
    // The kills with the weapon of their rung. Only their own client knows.
    static int GetWeaponKills(const RoomPlayer& player);
    // Counts a kill and returns the new number.
    static int AddWeaponKill(const RoomPlayer& player);

    // Puts a player on a rung, from the first kill on again. This client's listeners hear of the new score as
    // if it had come from the room, when all of it is known.
    static void SetLevel(const RoomPlayer& player, int level, double time);
};

// Ranks the players of an arms race: the higher rung first; among equals who was there earlier.
class ArmsRacePlayerComparer : public PlayerScoreComparer {
public:
    int Compare(const RoomPlayer& x, const RoomPlayer& y) const override;
};

}  // namespace game
