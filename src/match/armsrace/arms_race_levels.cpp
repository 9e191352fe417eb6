#include "match/armsrace/arms_race_levels.h"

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

int ArmsRaceLevels::AddWeaponKill(const RoomPlayer& player) {
    const int kills = GetWeaponKills(player) + 1;
    player.LocalProperties().Set(weaponKillsKey, kills);
    return kills;
}

void ArmsRaceLevels::SetLevel(const RoomPlayer& player, int level, double time) {
    RoomTable& properties = player.LocalProperties();
    properties.Set(weaponKillsKey, 0);
    properties.Set(levelChangeTimeKey, time);
    properties.Set(levelKey, level);
    properties.Set(scoreKey, level);
    RoomClient::Current().RaiseCallback(RoomCallback::PlayerPropertiesChanged,
                                        {player, RoomTable{{scoreKey, level}}});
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
