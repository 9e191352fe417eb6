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
    static void SetWeaponKills(const RoomPlayer& player, int kills);
    static void SetLevelChangeTime(const RoomPlayer& player, double time);
    // This client's listeners hear of the new score as if it had come from the room.
    static void SetLevel(const RoomPlayer& player, int level);
    // Counts a kill and returns the new number.
    static int AddWeaponKill(const RoomPlayer& player);

    // Put a player on a rung, from the first kill on again. Nobody falls below the lowest one.
    static void ApplyLevelUp(const RoomPlayer& player, double time, int level);
    static void ApplyLevelDown(const RoomPlayer& player, double time, int level);

    // The players by their rungs, see ArmsRacePlayerComparer.
    static std::vector<RoomPlayer> OrderByLevel(std::vector<RoomPlayer> players);
};

// Ranks the players of an arms race: the higher rung first; among equals who was there earlier.
class ArmsRacePlayerComparer : public PlayerScoreComparer {
public:
    int Compare(const RoomPlayer& x, const RoomPlayer& y) const override;
};

}  // namespace game
