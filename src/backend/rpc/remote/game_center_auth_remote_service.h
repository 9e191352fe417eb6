/*
 * A single typed call that trades a Game Center identity proof for a session ticket.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Signs in; the result is the ticket of the session.
class GameCenterAuthRemoteService : public RpcService {
public:
    explicit GameCenterAuthRemoteService(RpcClient* client)
        : RpcService("GameCenterAuthRemoteService", client) {}

    // The signature covers the player id, bundle id, timestamp and salt, so these have to come
    // from the same Game Center response. Signature and salt are both byte vectors, so their order
    // matters.
    RpcMethod<std::string(std::string gameId, std::string gameVersion, schema::common::Platform platform,
                          std::string playerId, std::string bundleId, std::string publicKeyUrl,
                          std::vector<uint8_t> signature, std::vector<uint8_t> salt, int64_t timestamp,
                          std::string defaultName)>
        Auth{this, "auth"};
};

}  // namespace game
