/*
 * Sends a player's room to the back end, or its absence. The asynchronous method runs the blocking
 * one as a task of OrvexGameServerApi, so both take the same path through the mapper and the
 * remote service.
 */
#include "backend/services/gameserver/orvex_game_server_player_service.h"

#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/remote/game_server_player_remote_service.h"
#include "backend/services/player/player_mapper.h"

namespace game {

OrvexGameServerPlayerService::OrvexGameServerPlayerService(RpcClient& client)
    : remote(std::make_unique<GameServerPlayerRemoteService>(&client)) {}

OrvexGameServerPlayerService::~OrvexGameServerPlayerService() = default;

Task<> OrvexGameServerPlayerService::SetPhotonGameAsync(
    const std::string& playerId, std::shared_ptr<const OrvexPhotonGame> orvexPhotonGame) {
    // The id and the pointer are copied into the task, as the caller's references may be gone when
    // it runs. The service is held by a bare this and has to outlive the task.
    return OrvexGameServerApi::Instance().Async([=, this] { SetPhotonGame(playerId, orvexPhotonGame); });
}

void OrvexGameServerPlayerService::SetPhotonGame(
    const std::string& playerId, const std::shared_ptr<const OrvexPhotonGame>& orvexPhotonGame) {
    if (!orvexPhotonGame) return remote->SetPhotonGame(playerId, std::nullopt);
    schema::common::PhotonGame proto = PhotonGameMapper().ToProto(*orvexPhotonGame);
    // The custom properties are added one by one to what the mapper made, in the order in which
    // the container gives them.
    for (const auto& [key, value] : orvexPhotonGame->CustomProperties) {
        auto* entry = proto.add_customproperties();
        entry->set_key(key);
        entry->set_value(value);
    }
    remote->SetPhotonGame(playerId, proto);
}

}  // namespace game
