/*
 * Typed calls to list, update and delete game settings under the general service name, separate
 * from the player and game server ones.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/game_settings_message.pb.h"

namespace game {

// The game's settings.
class GameSettingsRemoteService : public RpcService {
public:
    explicit GameSettingsRemoteService(RpcClient* client) : RpcService("GameSettingsRemoteService", client) {}

    RpcMethod<std::vector<schema::game_settings::GameSetting>()> GetGameSettings{this, "getGameSettings"};
    RpcMethod<void(std::string settingsId)> DeleteGameSettings{this, "deleteGameSettings"};
    // Takes no separate id, unlike the update calls of the other two settings services, so the
    // message itself has to tell which setting is meant.
    RpcMethod<void(schema::game_settings::GameSetting settings)> UpdateGameSettings{this,
                                                                                    "updateGameSettings"};
};

}  // namespace game
