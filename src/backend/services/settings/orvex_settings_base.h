#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/guarded.h"

namespace game {

class GameSettingsRemoteService;
class RpcClient;

// Named texts by which the back end tunes the game. Empty outside a session.
class OrvexSettingsBase {
public:
    std::shared_ptr<const std::map<std::string, std::string>> GetSettings() const { return settings; }
    bool ContainsSetting(const std::string& setting) const;
    std::optional<std::string> GetSetting(const std::string& setting) const;
    // A setting as a number or a flag. The default when there is none, or when it doesn't read as such, which
    // is logged.
    int32_t GetIntSetting(const std::string& setting, int32_t defaultValue) const;
    bool GetBoolSetting(const std::string& setting, bool defaultValue) const;

protected:
    explicit OrvexSettingsBase(RpcClient& client);
    ~OrvexSettingsBase();

    void LoadSettings();
    void ClearSettings();

private:
    const std::unique_ptr<GameSettingsRemoteService> remote;
    Guarded<std::shared_ptr<const std::map<std::string, std::string>>> settings;
};

}  // namespace game
