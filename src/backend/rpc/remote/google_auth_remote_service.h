#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/auth_message.pb.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Signs in; the result is the ticket of the session.
class GoogleAuthRemoteService : public RpcService {
public:
    explicit GoogleAuthRemoteService(RpcClient* client) : RpcService("GoogleAuthRemoteService", client) {}

    RpcMethod<std::string(std::string gameId, std::string gameVersion, schema::common::Platform platform,
                          std::string authCode)>
        Auth{this, "auth"};
    RpcMethod<std::string(schema::auth::AuthGoogle auth)> ProtoAuth{this, "protoAuth"};
};

}  // namespace game
