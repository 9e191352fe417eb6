#include <openssl/evp.h>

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

Json& AddMember(Json& object, const char* name, Json::Kind kind) {
    Json& member = object.items.emplace_back();
    member.name = name;
    member.kind = kind;
    return member;
}

// With its picture in the text.
Json ReadBanner(const Json& file, const std::string& content) {
    Json banner = Member(file, "banner");
    const std::string picture = ReadBytes(content, Member(banner, "picture").text);
    std::string& text = AddMember(banner, "imageBase64", Json::Kind::Text).text;
    // The encoder adds a zero.
    text.resize((picture.size() + 2) / 3 * 4 + 1);
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                    reinterpret_cast<const unsigned char*>(picture.data()), int(picture.size()));
    text.pop_back();
    return banner;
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
        &AdsRemoteService::GetAdsDefinition, [&backEnd, banner = ReadBanner(file, content)](PlayerId player) {
            Json shown = banner;
            Json& isFirstStart = AddMember(shown, "isFirstStart", Json::Kind::Bool);
            // As long as he hasn't taken the gift that comes with it.
            isFirstStart.boolean = !backEnd.Data().Find<int>(
                "SELECT 1 FROM recipe WHERE player = ? AND code = 'FIRST_START_RECIPE'", player);
            return ToText(shown);
        });
}

}  // namespace game
