#pragma once

#include <memory>
#include <string>

#include "backend/rpc/service.h"
#include "backend/services/player/player_status.h"
#include "engine/base/task.h"

namespace game {

class GameServerPlayerRemoteService;
class RpcClient;

// Tells the back end in which room a player plays.
class OrvexGameServerPlayerService : public OrvexService<OrvexGameServerPlayerService> {
public:
    explicit OrvexGameServerPlayerService(RpcClient& client);
    ~OrvexGameServerPlayerService() override;

    // Tells the room of a player, none when they have left it. SetPhotonGame blocks.
    Task<> SetPhotonGameAsync(const std::string& playerId,
                              std::shared_ptr<const OrvexPhotonGame> orvexPhotonGame);
    void SetPhotonGame(const std::string& playerId,
                       const std::shared_ptr<const OrvexPhotonGame>& orvexPhotonGame);

    void Load() override {}

private:
    const std::unique_ptr<GameServerPlayerRemoteService> remote;
};

}  // namespace game
