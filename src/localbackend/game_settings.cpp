#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/game_settings_game_server_remote_service.h"
#include "backend/rpc/remote/game_settings_player_remote_service.h"
#include "backend/rpc/remote/game_settings_remote_service.h"
#include "localbackend/back_end.h"
#include "localbackend/content.h"
#include "localbackend/services.h"

namespace game {

namespace {

using Settings = std::vector<schema::game_settings::GameSetting>;

Settings ReadSettings(const Json& file) {
    Settings settings;
    for (const Json& value : Member(file, "settings").items) {
        schema::game_settings::GameSetting& setting = settings.emplace_back();
        setting.set_key(value.name);
        setting.set_value(value.Is(Json::Kind::Text) ? value.text : ToText(value));
    }
    return settings;
}

// With the address at which this caller has reached the back end: other servers run beside it.
Settings ForCaller(Settings settings, const std::string& address) {
    constexpr std::string_view name = "$address";
    for (schema::game_settings::GameSetting& setting : settings) {
        std::string& value = *setting.mutable_value();
        for (size_t at = 0; (at = value.find(name, at)) != std::string::npos;)
            value.replace(at, name.size(), address);
    }
    return settings;
}

}  // namespace

void AddGameSettings(BackEnd& backEnd, const std::string& content) {
    const Json file = ReadContent(content, "settings.jsonc");
    const auto read = [&backEnd, settings = ReadSettings(file)](const BackEnd::Session& caller) {
        return ForCaller(settings, backEnd.AddressFor(caller));
    };
    backEnd.ForSignedIn(&GameSettingsRemoteService::GetGameSettings, read);
    backEnd.ForSignedIn(&GameSettingsPlayerRemoteService::GetGameSettings, read);
    backEnd.ForSignedIn(&GameSettingsGameServerRemoteService::GetGameSettings, read);

    backEnd.ForPlayers(
        &AdsRemoteService::GetAdsDefinition, [&backEnd, banner = Member(file, "banner")](PlayerId player) {
            Json shown = banner;
            Json& isFirstStart = shown.items.emplace_back();
            isFirstStart.kind = Json::Kind::Bool;
            isFirstStart.name = "isFirstStart";
            // He has never left yet.
            isFirstStart.boolean =
                backEnd.Data().Find<int64_t>("SELECT left FROM player WHERE id = ?", player) == 0;
            return ToText(shown);
        });
}

}  // namespace game
