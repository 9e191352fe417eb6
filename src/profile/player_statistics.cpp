#include "profile/player_statistics.h"

#include "engine/text/letter_case.h"

namespace game {

std::string PlayerStatistics::ModeStatName(std::string_view stat, std::string_view mode) {
    return ToLowerInvariant(mode) + "_" + std::string(stat);
}

std::string PlayerStatistics::GunStatName(std::string_view stat, std::string_view mode, WeaponId weapon) {
    return "gun_" + ToLowerInvariant(mode) + "_" + ToLowerInvariant(ToText(weapon)) + "_" + std::string(stat);
}

int PlayerStatistics::Sum(const Stats& stats, std::string_view stat) {
    int sum = 0;
    for (const std::string_view mode : Modes) sum += stats.GetIntStat(ModeStatName(stat, mode));
    return sum;
}

int PlayerStatistics::SumOfGun(const Stats& stats, std::string_view stat, WeaponId weapon) {
    int sum = 0;
    for (const std::string_view mode : Modes) sum += stats.GetIntStat(GunStatName(stat, mode, weapon));
    return sum;
}

static float Percent(int part, int whole) {
    return whole < 1 ? 0 : float(part) / float(whole) * 100;
}

float PlayerStatistics::GetAccuracy(const Stats& stats) {
    return Percent(GetHits(stats), GetShots(stats));
}

float PlayerStatistics::GetHeadshotRate(const Stats& stats) {
    return Percent(GetHeadshots(stats), GetKills(stats));
}

float PlayerStatistics::GetGunAccuracy(const Stats& stats, WeaponId weapon) {
    return Percent(GetGunHits(stats, weapon), GetGunShots(stats, weapon));
}

float PlayerStatistics::GetKillDeathRatio(const Stats& stats) {
    const int deaths = GetDeaths(stats);
    return deaths < 1 ? float(GetKills(stats)) : float(GetKills(stats)) / float(deaths);
}

}  // namespace game
