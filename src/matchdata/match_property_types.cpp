#include "room/property_types.h"
#include "room/room_protocol.h"

namespace game {

static constexpr uint8_t byte = 0;
static constexpr int32_t number = 0;
static constexpr double time = 0;
static const std::string text;

// Everything that players of a match know of each other.
static const PlayerPropertyTypes ofPlayers{
    {teamKey, byte},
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
    {"uid", text},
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
    {"Level", nullptr},
    {"LevelChangeTime", nullptr},
};

// What is true of the whole match; its master tells it.
static const RoomPropertyTypes ofRooms{
    {"C0", text},
    {"C1", text},
    {gameStateKey, byte},
    {"C3", number},
    {"region", text},
    {"game_type", number},
    {"session_id", number},

    {"Time", time},
    {"Round", number},
    {"RoundStartTime", time},
    {"CtScore", number},
    {"TrScore", number},
    {"CtCoLosses", number},
    {"TrCoLosses", number},
    {"bomberId", number},
    {"WinTeam", RoomTable{{"team", byte}, {"mvpPlayer", number}, {"mvpCode", byte}}},

    {"FinalPlayers", RoomTable{{"*", RoomTable{{userIdKey, text}, {nicknameKey, text}}}}},
    {"WinPlayers", RoomInts()},
    {"FinalWinTeam", RoomTable{{"isDraw", false}, {"isGiveUp", false}, {"team", byte}}},
    {"MvpPlayer", number},
    {"next_levels", RoomTable{{"*", text}}},
    {"next_level", text},
    {"next_room_id", text},
};

}  // namespace game
