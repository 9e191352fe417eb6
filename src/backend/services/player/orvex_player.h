#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "backend/services/player/player_status.h"
#include "engine/base/guarded.h"

namespace game {

// A player as the back end knows them: the signed-in one, a friend, a partner on the market. Screens and
// services share these objects and see their changes, which come from any thread.
class OrvexPlayer {
public:
    OrvexPlayer() = default;
    OrvexPlayer(std::string id, std::string uid, std::string name, std::string avatarId,
                std::shared_ptr<const std::vector<uint8_t>> avatar = nullptr);
    virtual ~OrvexPlayer() = default;

    // The player's id, the same everywhere.
    std::string Id;
    // The short id that players see.
    std::string Uid;
    Guarded<std::string> Name;
    // Empty without an avatar.
    Guarded<std::string> AvatarId;
    // The image file, JPEG mostly. None until it is loaded.
    Guarded<std::shared_ptr<const std::vector<uint8_t>>> Avatar;
    // Seconds that the player has spent in the game.
    int32_t TimeInGame = 0;
    int64_t RegistrationDate = 0;
    // None when the back end sent none.
    Guarded<std::shared_ptr<game::PlayerStatus>> PlayerStatus;

    // The player's state as their status tells it; offline and in no game without one.
    game::OnlineStatus OnlineStatus() const;
    std::shared_ptr<const game::PlayInGame> PlayInGame() const;

    // Whether they are the signed-in player. NullReferenceException while nobody is.
    bool IsLocal() const;

    // Equal with the same id and the same class: a friend is never equal to a plain player.
    bool operator==(const OrvexPlayer& other) const;
};

}  // namespace game
