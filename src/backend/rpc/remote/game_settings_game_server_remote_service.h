/*
 * Typed calls to list, update and delete game settings from a game server. The wire method names
 * are the same as in the player's settings service, so the service name in the constructor tells
 * them apart.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/game_settings_message.pb.h"

namespace game {

// The game's settings, as a game server may see them.
class GameSettingsGameServerRemoteService : public RpcService {
public:
    explicit GameSettingsGameServerRemoteService(RpcClient* client)
        : RpcService("GameSettingsGameServerRemoteService", client) {}

    // Takes the new value as a string, while the list returns GameSetting messages.
    RpcMethod<void(std::string settingsId, std::string value)> UpdateGameSettings{this, "updateGameSettings"};
    RpcMethod<void(std::string settingsId)> DeleteGameSettings{this, "deleteGameSettings"};
    RpcMethod<std::vector<schema::game_settings::GameSetting>()> GetGameSettings{this, "getGameSettings"};
};

}  // namespace game
