/*
 * Typed calls that open a game server's session with a handshake message and end it with a logout.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/gameserver_message.pb.h"

namespace game {

// The session of a game server.
class GameServerRemoteService : public RpcService {
public:
    explicit GameServerRemoteService(RpcClient* client) : RpcService("GameServerRemoteService", client) {}

    // The member shares its name with the message type, which the schema:: qualification keeps
    // apart.
    RpcMethod<void(schema::gameserver::ServerHandshake handshake)> ServerHandshake{this, "serverHandshake"};
    RpcMethod<void()> Logout{this, "logout"};
};

}  // namespace game
