#include "backend/services/settings/orvex_settings_base.h"

#include <charconv>

#include "backend/rpc/logger.h"
#include "backend/rpc/remote/game_settings_remote_service.h"

namespace game {

namespace {

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\v\f\r";
    const size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::optional<int32_t> ParseInt(std::string_view text) {
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    int32_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

std::optional<bool> ParseBool(std::string_view text) {
    std::string lower;
    for (const char letter : text) {
        lower += letter >= 'A' && letter <= 'Z' ? char(letter + 'a' - 'A') : letter;
    }
    if (lower == "true") return true;
    if (lower == "false") return false;
    return std::nullopt;
}

template <class T>
T Parse(const std::string& setting, const std::optional<std::string>& text,
        std::optional<T> (*parse)(std::string_view), T defaultValue) {
    if (!text) return defaultValue;
    if (const std::optional<T> value = parse(Trimmed(*text))) return *value;
    Logger::Exception(
        std::make_exception_ptr(FormatException("Setting " + setting + " has an unusable value: " + *text)));
    return defaultValue;
}

}  // namespace

OrvexSettingsBase::OrvexSettingsBase(RpcClient& client)
    : remote(std::make_unique<GameSettingsRemoteService>(&client)) {
    ClearSettings();
}

OrvexSettingsBase::~OrvexSettingsBase() = default;

void OrvexSettingsBase::LoadSettings() {
    std::map<std::string, std::string> loaded;
    for (const schema::game_settings::GameSetting& setting : remote->GetGameSettings()) {
        loaded[setting.key()] = setting.value();
    }
    settings = std::make_shared<const std::map<std::string, std::string>>(std::move(loaded));
}

void OrvexSettingsBase::ClearSettings() {
    settings = std::make_shared<const std::map<std::string, std::string>>();
}

bool OrvexSettingsBase::ContainsSetting(const std::string& setting) const {
    return GetSettings()->contains(setting);
}

std::optional<std::string> OrvexSettingsBase::GetSetting(const std::string& setting) const {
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
