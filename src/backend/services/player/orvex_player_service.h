#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/service.h"
#include "backend/services/player/orvex_player.h"
#include "engine/base/task.h"

namespace game {

class GameServerPlayerRemoteService;
class PlayerRemoteService;
class RpcClient;

// The signed-in player.
class OrvexPlayerService : public OrvexService<OrvexPlayerService> {
public:
    explicit OrvexPlayerService(RpcClient& client);
    ~OrvexPlayerService() override;

    // None before the first load. Every session has a new object; the changes below go into it once the back
    // end has accepted them.
    Guarded<std::shared_ptr<OrvexPlayer>> Player;

    Task<> SetName(const std::string& name);
    // The image file. ArgumentNullException "avatar" at once when there is none.
    Task<> SetAvatar(std::shared_ptr<const std::vector<uint8_t>> avatar);
    // Where the device gets its push notifications.
    Task<> SetFirebaseToken(const std::string& token);
    Task<> SetOnlineStatus();
    Task<> SetAwayStatus();
    // The room in which they play, where friends can join them; none once they have left it. The sessions
    // that follow tell it again.
    Task<> SetPhotonGame(std::shared_ptr<const OrvexPhotonGame> game);

    void Load() override;

private:
    void SetStatus(OnlineStatus status);
    void TellPhotonGame();

    const std::unique_ptr<PlayerRemoteService> remote;
    const std::unique_ptr<GameServerPlayerRemoteService> rooms;
    Guarded<std::shared_ptr<const OrvexPhotonGame>> photonGame;
};

}  // namespace game
