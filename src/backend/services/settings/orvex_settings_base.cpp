/*
 * Keeps the back end's settings as text in a map that is never changed once published. Loading and
 * clearing put a new map in its place, so readers can go on with the one they hold. The typed
 * getters look up the text and pass it to Parse, which falls back to the caller's default.
 */
#include "backend/services/settings/orvex_settings_base.h"

#include "backend/rpc/logger.h"
#include "backend/rpc/remote/game_settings_remote_service.h"
#include "engine/text/number_text.h"

namespace game {

namespace {

template <class T>
T Parse(const std::string& setting, const std::optional<std::string>& text,
        std::optional<T> (*parse)(std::string_view), T defaultValue) {
    if (!text) return defaultValue;
    if (const std::optional<T> value = parse(*text)) return *value;
    // Logged but not thrown: "abc" for a number leaves a trace, and the caller gets the default.
    Logger::Exception(
        std::make_exception_ptr(FormatException("Setting " + setting + " has an unusable value: " + *text)));
    return defaultValue;
}

}  // namespace

OrvexSettingsBase::OrvexSettingsBase(RpcClient& client)
    : remote(std::make_unique<GameSettingsRemoteService>(&client)) {
    // Gives the getters an empty map to search before the first load.
    ClearSettings();
}

OrvexSettingsBase::~OrvexSettingsBase() = default;

void OrvexSettingsBase::LoadSettings() {
    std::map<std::string, std::string> loaded;
    for (const schema::game_settings::GameSetting& setting : remote->GetGameSettings()) {
        loaded[setting.key()] = setting.value();
    }
    // Replaced only when all settings are there, so a failed request leaves the old ones.
    settings = std::make_shared<const std::map<std::string, std::string>>(std::move(loaded));
}

void OrvexSettingsBase::ClearSettings() {
    settings = std::make_shared<const std::map<std::string, std::string>>();
}

bool OrvexSettingsBase::ContainsSetting(const std::string& setting) const {
    return GetSettings()->contains(setting);
}

std::optional<std::string> OrvexSettingsBase::GetSetting(const std::string& setting) const {
    // This copy keeps the map alive while found points into it, even if a load replaces it.
    const auto all = GetSettings();
    const auto found = all->find(setting);
    if (found == all->end()) return std::nullopt;
    return found->second;
}

int32_t OrvexSettingsBase::GetIntSetting(const std::string& setting, int32_t defaultValue) const {
    return Parse(setting, GetSetting(setting), ParseInt, defaultValue);
}

bool OrvexSettingsBase::GetBoolSetting(const std::string& setting, bool defaultValue) const {
    return Parse(setting, GetSetting(setting), ParseBool, defaultValue);
}

}  // namespace game
