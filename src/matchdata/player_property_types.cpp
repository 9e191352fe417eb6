#include "room/player_property_types.h"

namespace game {

static constexpr uint8_t byte = 0;
static constexpr int32_t number = 0;

// Everything that players of a match know of each other.
static const PlayerPropertyTypes types{
    {"team", byte},
    {"money", number},
    {"score", number},
    {"kills", number},
    {"round_kills", number},
    {"assists", number},
    {"round_assists", number},
    {"death", number},
    {"mvp", number},
    {"ping", number},
    {"avatar", RoomBytes()},
    {"badgeId", number},
    {"uid", std::string()},
    {"bot", false},
    {"from_lobby", false},
    {"stattrack_value_*", number},
    {"sticker*", number},

    // Each client works these out from the same calls.
    {"health", nullptr},
    {"armor", nullptr},
    {"helmet", nullptr},
    {"untouchable", nullptr},
    {"untouchableDuration", nullptr},
    {"spawn_time", nullptr},
    {"death_time", nullptr},
    {"hits_logs", nullptr},
    {"WeaponKills", nullptr},
    {"LevelChangeTime", nullptr},
};

}  // namespace game
