#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Signs in; the result is the ticket of the session.
class TestAuthRemoteService : public RpcService {
public:
    explicit TestAuthRemoteService(RpcClient* client) : RpcService("TestAuthRemoteService", client) {}

    RpcMethod<std::string(std::string gameId, std::string gameVersion, schema::common::Platform platform,
                          std::string token)>
        Auth{this, "auth"};
};

}  // namespace game
