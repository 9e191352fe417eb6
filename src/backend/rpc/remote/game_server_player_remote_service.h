#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Tells where players play, for a game server.
class GameServerPlayerRemoteService : public RpcService {
public:
    explicit GameServerPlayerRemoteService(RpcClient* client)
        : RpcService("GameServerPlayerRemoteService", client) {}

    RpcMethod<void(std::string playerId, std::optional<schema::common::PhotonGame> photonGame)> SetPhotonGame{
        this, "setPhotonGame"};
};

}  // namespace game
