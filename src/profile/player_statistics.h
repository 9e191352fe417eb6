#pragma once

#include <array>
#include <string>
#include <string_view>

#include "backend/services/stats/orvex_player_stats.h"
#include "modes/game_mode.h"
#include "weapons/weapon_id.h"

namespace game {

// What is counted of a player for good, in their statistics at the back end: by mode ("deathmatch_kills"),
// and by mode and gun ("gun_defuse_akr_kills"). Changes wait there until the service stores them.
//
// The back end decides which statistics there are: OrvexPlayerStatsException for one that it doesn't know.
struct PlayerStatistics {
    using Stats = OrvexPlayerStats;

    // The modes that count in totals.
    static constexpr std::array<std::string_view, 2> Modes{GameModeNames::DeathMatch, GameModeNames::Defuse};

    static std::string ModeStatName(std::string_view stat, std::string_view mode);
    static std::string GunStatName(std::string_view stat, std::string_view mode, WeaponId weapon);

    // GetKills(stats) in all, GetKills(stats, mode), IncrementKills(stats, mode).
#define MODE_STATISTIC(Name, stat)                                        \
    static int Get##Name(const Stats& stats) { return Sum(stats, stat); } \
    static int Get##Name(const Stats& stats, std::string_view mode) {     \
        return stats.GetIntStat(ModeStatName(stat, mode));                \
    }                                                                     \
    static void Increment##Name(Stats& stats, std::string_view mode) {    \
        stats.IncrementStat(ModeStatName(stat, mode));                    \
    }
    MODE_STATISTIC(Kills, "kills")
    MODE_STATISTIC(Deaths, "deaths")
    MODE_STATISTIC(Assists, "assists")
    MODE_STATISTIC(Shots, "shots")
    MODE_STATISTIC(Hits, "hits")
    MODE_STATISTIC(Headshots, "headshots")
    MODE_STATISTIC(GamesPlayed, "games_played")
#undef MODE_STATISTIC
    static void AddDamage(Stats& stats, std::string_view mode, int damage) {
        Add(stats, ModeStatName("damage", mode), damage);
    }

    // GetGunKills(stats, weapon) in all, IncrementGunKills(stats, mode, weapon).
#define GUN_STATISTIC(Name, stat)                                                                          \
    static int GetGun##Name(const Stats& stats, WeaponId weapon) { return SumOfGun(stats, stat, weapon); } \
    static void IncrementGun##Name(Stats& stats, std::string_view mode, WeaponId weapon) {                 \
        stats.IncrementStat(GunStatName(stat, mode, weapon));                                              \
    }
    GUN_STATISTIC(Kills, "kills")
    GUN_STATISTIC(Shots, "shots")
    GUN_STATISTIC(Hits, "hits")
    GUN_STATISTIC(Headshots, "headshots")
#undef GUN_STATISTIC
    static int GetGunKills(const Stats& stats, std::string_view mode, WeaponId weapon) {
        return stats.GetIntStat(GunStatName("kills", mode, weapon));
    }
    static void AddGunDamage(Stats& stats, std::string_view mode, WeaponId weapon, int damage) {
        Add(stats, GunStatName("damage", mode, weapon), damage);
    }

    // The player's level and experience, see ProfileManager.
    static int GetLevelXp(const Stats& stats) { return stats.GetIntStat("level_xp"); }
    static void SetLevelXp(Stats& stats, int xp) { stats.SetIntStat("level_xp", xp); }
    static int GetLevelId(const Stats& stats) { return stats.GetIntStat("level_id"); }
    static void SetLevelId(Stats& stats, int levelId) { stats.SetIntStat("level_id", levelId); }

    // The share of shots that hit, and of kills by the head, in percent; 0 without any.
    static float GetAccuracy(const Stats& stats);
    static float GetHeadshotRate(const Stats& stats);
    static float GetGunAccuracy(const Stats& stats, WeaponId weapon);
    // Kills by deaths (K/D); the kills themselves before the first death.
    static float GetKillDeathRatio(const Stats& stats);

private:
    static int Sum(const Stats& stats, std::string_view stat);
    static int SumOfGun(const Stats& stats, std::string_view stat, WeaponId weapon);
    static void Add(Stats& stats, const std::string& name, int value) {
        stats.SetIntStat(name, stats.GetIntStat(name) + value);
    }
};

}  // namespace game
