#include "match/armsrace/arms_race_levels.h"

#include <algorithm>

#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

// Others can't write it, as they can the score that everybody sees.
static constexpr const char* levelKey = "Level";
static constexpr const char* scoreKey = "score";
static constexpr const char* weaponKillsKey = "WeaponKills";
static constexpr const char* levelChangeTimeKey = "LevelChangeTime";

int ArmsRaceLevels::GetLevel(const RoomPlayer& player) {
    return player.Properties().Get(levelKey, 0);
}

double ArmsRaceLevels::GetLevelChangeTime(const RoomPlayer& player) {
    return player.Properties().Get(levelChangeTimeKey, 0.0);
}

int ArmsRaceLevels::GetWeaponKills(const RoomPlayer& player) {
    return player.Properties().Get(weaponKillsKey, 0);
}

void ArmsRaceLevels::SetWeaponKills(const RoomPlayer& player, int kills) {
    player.LocalProperties().Set(weaponKillsKey, kills);
}

void ArmsRaceLevels::SetLevelChangeTime(const RoomPlayer& player, double time) {
    player.LocalProperties().Set(levelChangeTimeKey, time);
}

void ArmsRaceLevels::SetLevel(const RoomPlayer& player, int level) {
    player.LocalProperties().Set(levelKey, level);
    player.LocalProperties().Set(scoreKey, level);
    RoomClient::Current().RaiseCallback(RoomCallback::PlayerPropertiesChanged,
                                        {player, RoomTable{{scoreKey, level}}});
}

int ArmsRaceLevels::AddWeaponKill(const RoomPlayer& player) {
    const int kills = GetWeaponKills(player) + 1;
    SetWeaponKills(player, kills);
    return kills;
}

void ArmsRaceLevels::ApplyLevelUp(const RoomPlayer& player, double time, int level) {
    SetWeaponKills(player, 0);
    SetLevelChangeTime(player, time);
    // Last: who hears of it finds the others current.
    SetLevel(player, level);
}

void ArmsRaceLevels::ApplyLevelDown(const RoomPlayer& player, double time, int level) {
    ApplyLevelUp(player, time, std::max(level, 0));
}

std::vector<RoomPlayer> ArmsRaceLevels::OrderByLevel(std::vector<RoomPlayer> players) {
    return ArmsRacePlayerComparer().Order(std::move(players));
}

int ArmsRacePlayerComparer::Compare(const RoomPlayer& x, const RoomPlayer& y) const {
    // Another client may have set any number.
    const int xLevel = ArmsRaceLevels::GetLevel(x), yLevel = ArmsRaceLevels::GetLevel(y);
    if (xLevel != yLevel) return xLevel > yLevel ? 1 : -1;
    const double xTime = ArmsRaceLevels::GetLevelChangeTime(x);
    const double yTime = ArmsRaceLevels::GetLevelChangeTime(y);
    return (xTime < yTime) - (xTime > yTime);
}

}  // namespace game
