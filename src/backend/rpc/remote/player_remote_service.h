#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/player_message.pb.h"

namespace game {

// The signed-in player.
class PlayerRemoteService : public RpcService {
public:
    explicit PlayerRemoteService(RpcClient* client) : RpcService("PlayerRemoteService", client) {}

    // Returns the avatar's id.
    RpcMethod<std::string(std::vector<uint8_t> avatar)> SetPlayerAvatar{this, "setPlayerAvatar"};
    RpcMethod<schema::player::Player()> GetCurrentPlayer{this, "getPlayer"};
    RpcMethod<void(std::string token)> SetPlayerFirebaseToken{this, "setPlayerFirebaseToken"};
    RpcMethod<void(std::string newName)> SetPlayerName{this, "setPlayerName"};
    RpcMethod<void()> SetAwayStatus{this, "setAwayStatus"};
    RpcMethod<void()> SetOnlineStatus{this, "setOnlineStatus"};
};

}  // namespace game
