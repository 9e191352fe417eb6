#pragma once

#include "backend/rpc/rpc_service.h"

namespace game {

// Signs in; the result is the ticket of the session.
class CustomAuthRemoteService : public RpcService {
public:
    explicit CustomAuthRemoteService(RpcClient* client) : RpcService("CustomAuthRemoteService", client) {}

    RpcMethod<std::string(std::string login, std::string password, std::string version, std::string gameId,
                          int64_t hwid)>
        Auth{this, "auth"};
};

}  // namespace game
