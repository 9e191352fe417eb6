#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/world/team.h"
#include "engine/maths/vector.h"
#include "room/room_player.h"
#include "weapons/weapon_id.h"

namespace game {

// What the radar shows at one moment: what the followed player's team knows.
struct RadarState {
    // A player who isn't in sight any more.
    struct PlayerInfo {
        game::Team Team = game::Team::None;
        // When they died, in seconds of RoomClient::Time; else when they were seen last, in engine time.
        double Time = 0;
        Vector3 Position;
    };
    struct WeaponInfo {
        game::WeaponId WeaponId{};
        Vector3 Position;
        bool Spotted = false;
    };
    struct ObjectInfo {
        std::string Name;
        Vector3 Position;
        bool Spotted = false;
    };
    using PlayerInfos = std::map<RoomPlayer, PlayerInfo>;

    // The living teammates, without the followed player.
    std::vector<RoomPlayer> Teammates;
    // The enemies in sight.
    std::set<RoomPlayer> Enemies;
    // Dead players and last positions. They belong to the manager, and hold until anything happens in the
    // match.
    const PlayerInfos& DiedPlayers;
    const PlayerInfos& LastPositions;
    std::vector<WeaponInfo> Weapons;
    std::vector<ObjectInfo> Objects;
};

}  // namespace game
