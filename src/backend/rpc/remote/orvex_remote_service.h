#pragma once

#include "backend/rpc/rpc_service.h"

namespace game {

// Which topics the back end pushes events about, and its time.
class OrvexRemoteService : public RpcService {
public:
    explicit OrvexRemoteService(RpcClient* client) : RpcService("OrvexRemoteService", client) {}

    RpcMethod<void(std::string topic)> Unsubscribe{this, "unsubscribe"};
    RpcMethod<int64_t()> SystemTime{this, "systemTime"};
    RpcMethod<void(std::string topic)> Subscribe{this, "subscribe"};
};

}  // namespace game
