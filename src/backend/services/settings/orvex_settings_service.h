#pragma once

#include "backend/rpc/service.h"
#include "backend/services/settings/orvex_settings_base.h"

namespace game {

// The settings as the player's client gets them.
class OrvexSettingsService : public OrvexService<OrvexSettingsService>, public OrvexSettingsBase {
public:
    explicit OrvexSettingsService(RpcClient& client) : OrvexSettingsBase(client) {}
    void Load() override { LoadSettings(); }
    void Unload() override { ClearSettings(); }
};

// The settings as a game server gets them.
class OrvexGameServerSettingsService : public OrvexService<OrvexGameServerSettingsService>,
                                       public OrvexSettingsBase {
public:
    explicit OrvexGameServerSettingsService(RpcClient& client) : OrvexSettingsBase(client) {}
    void Load() override { LoadSettings(); }
    void Unload() override { ClearSettings(); }
};

}  // namespace game
