#include "matchdata/player_properties.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "room/room_client.h"

namespace game {

static constexpr int maxArmor = 100;

void PlayerProperties::SetHealth(const RoomPlayer& player, int health) {
    const int before = GetHealth(player);
    const bool wasDead = IsDead(player);
    Set(player, "health", health);
    const auto tell = [&](const RoomTable& change) {
        RoomClient::Current().RaiseCallback(RoomCallback::PlayerPropertiesChanged, {player, change});
    };
    if (GetHealth(player) != before) tell({{"health", GetHealth(player)}});
    if (IsDead(player) != wasDead) tell({{"isDeath", IsDead(player)}});
}

void PlayerProperties::SetArmor(const RoomPlayer& player, int armor) {
    if (armor > maxArmor) LoggerOf<PlayerProperties>().Error("Armor can't be more than 100");
    Set(player, "armor", std::clamp(armor, 0, maxArmor));
}

bool PlayerProperties::IsUntouchable(const RoomPlayer& player, double now) {
    return GetProperty(player, "untouchable", false) &&
           now - GetSpawnTime(player) < GetUntouchableDuration(player);
}

void PlayerProperties::ClearProperties(const RoomPlayer& player) {
    RoomTable changes;
    for (const RoomEntry& entry : player.Properties()) changes.Set(entry.key, nullptr);
    player.SetProperties(changes);
}

}  // namespace game
