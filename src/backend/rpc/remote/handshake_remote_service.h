#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/auth_message.pb.h"

namespace game {

// Opens the session with the ticket that signing in has given.
class HandshakeRemoteService : public RpcService {
public:
    explicit HandshakeRemoteService(RpcClient* client) : RpcService("HandshakeRemoteService", client) {}

    RpcMethod<void(schema::auth::Handshake handshake)> ProtoHandshake{this, "protoHandshake"};
    RpcMethod<void()> Logout{this, "logout"};
    RpcMethod<void(std::string ticket)> Handshake{this, "handshake"};
};

}  // namespace game
