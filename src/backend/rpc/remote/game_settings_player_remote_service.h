/*
 * Typed calls to list, update and delete game settings on behalf of a player, under a service name
 * of their own.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/game_settings_message.pb.h"

namespace game {

// The game's settings, as a player may see them.
class GameSettingsPlayerRemoteService : public RpcService {
public:
    explicit GameSettingsPlayerRemoteService(RpcClient* client)
        : RpcService("GameSettingsPlayerRemoteService", client) {}

    // Takes the id beside a whole GameSetting message, where the game server's call takes an id
    // and a string.
    RpcMethod<void(std::string settingsId, schema::game_settings::GameSetting settings)> UpdateGameSettings{
        this, "updateGameSettings"};
    RpcMethod<std::vector<schema::game_settings::GameSetting>()> GetGameSettings{this, "getGameSettings"};
    RpcMethod<void(std::string settingsId)> DeleteGameSettings{this, "deleteGameSettings"};
};

}  // namespace game
