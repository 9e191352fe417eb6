#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/auth_message.pb.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Signs in; the result is the ticket of the session.
class FacebookAuthRemoteService : public RpcService {
public:
    explicit FacebookAuthRemoteService(RpcClient* client) : RpcService("FacebookAuthRemoteService", client) {}

    RpcMethod<std::string(schema::auth::AuthFacebook auth)> ProtoAuth{this, "protoAuth"};
    RpcMethod<std::string(std::string gameId, std::string gameVersion, schema::common::Platform platform,
                          std::string token)>
        Auth{this, "auth"};
};

}  // namespace game
