#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/text/enum_names.h"

namespace game {

enum class OnlineStatus : int32_t {
    StateOffline = 0,
    StateOnline = 1,
    StateBusy = 2,
    StateAway = 3,
    StateSnooze = 4,
    StateLookingToTrade = 5,
    StateLookingToPlay = 6,
};
ENUM_NAMES(OnlineStatus, {"StateOffline", OnlineStatus::StateOffline},
           {"StateOnline", OnlineStatus::StateOnline}, {"StateBusy", OnlineStatus::StateBusy},
           {"StateAway", OnlineStatus::StateAway}, {"StateSnooze", OnlineStatus::StateSnooze},
           {"StateLookingToTrade", OnlineStatus::StateLookingToTrade},
           {"StateLookingToPlay", OnlineStatus::StateLookingToPlay});

// The networked room in which a player or a lobby plays.
struct OrvexPhotonGame {
    std::string Region;
    std::string RoomId;
    std::string AppVersion;
    std::map<std::string, std::string> CustomProperties = {};
};

// What a player is doing: in which game, and in which lobby and room of it.
struct PlayInGame {
    std::string GameCode;
    std::string GameVersion;
    // Empty outside a lobby.
    std::string LobbyId;
    // None outside a room.
    std::shared_ptr<const OrvexPhotonGame> PhotonGame;
};

struct PlayerStatus {
    // None while the player is in no game.
    std::shared_ptr<const game::PlayInGame> PlayInGame;
    std::atomic<game::OnlineStatus> OnlineStatus{game::OnlineStatus::StateOffline};
};

}  // namespace game
