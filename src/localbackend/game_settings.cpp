#include <openssl/evp.h>

#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/game_settings_game_server_remote_service.h"
#include "backend/rpc/remote/game_settings_player_remote_service.h"
#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/back_end.h"
#include "localbackend/content.h"
#include "localbackend/services.h"

namespace game {

namespace {

using schema::game_settings::GameSetting;
using Settings = std::vector<GameSetting>;

Settings ReadSettings(const Json& file) {
    Settings settings;
    for (const Json& value : Member(file, "settings").items) {
        schema::game_settings::GameSetting& setting = settings.emplace_back();
        setting.set_key(value.name);
        setting.set_value(value.Is(Json::Kind::Text) ? value.text : ToText(value));
    }
    return settings;
}

// The settings, with what game servers have changed.
Settings ReadSettings(Database& data, Settings settings) {
    for (const auto& [name, message] : data.All<std::string, std::optional<std::string>>(
             "SELECT name, message FROM setting ORDER BY rowid")) {
        std::erase_if(settings, [&](const GameSetting& setting) { return setting.key() == name; });
        if (message) settings.push_back(schema::Decode<GameSetting>(*message));
    }
    return settings;
}

// The settings with the address at which this caller has reached the back end: other servers run beside it.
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

// The banner, with its picture in the text.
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
    Database& data = backEnd.Data();
    // A setting that was deleted has no message.
    data.MakeTable("CREATE TABLE IF NOT EXISTS setting (name TEXT PRIMARY KEY, message BLOB)");
    const Settings written = ReadSettings(file);
    const auto read = [&, written](const BackEnd::Session& caller) {
        return ForCaller(ReadSettings(data, written), backEnd.AddressFor(caller));
    };
    backEnd.ForSignedIn(&GameSettingsRemoteService::GetGameSettings, read);
    backEnd.ForSignedIn(&GameSettingsPlayerRemoteService::GetGameSettings, read);
    backEnd.ForSignedIn(&GameSettingsGameServerRemoteService::GetGameSettings, read);

    // Settings hold for everybody, so players don't change them, whichever service they ask.
    const auto set = [&data](const std::string& name, GameSetting setting) {
        if (name.empty()) throw InvalidArgumentRpcException();
        setting.set_key(name);
        data.Run("INSERT OR REPLACE INTO setting VALUES (?, ?)", name,
                 Database::Blob{schema::Encode(setting)});
    };
    backEnd.ForGameServers(&GameSettingsRemoteService::UpdateGameSettings,
                           [set](const GameSetting& setting) { set(setting.key(), setting); });
    backEnd.ForGameServers(&GameSettingsPlayerRemoteService::UpdateGameSettings, set);
    backEnd.ForGameServers(&GameSettingsGameServerRemoteService::UpdateGameSettings,
                           [set](const std::string& name, const std::string& value) {
                               GameSetting setting;
                               setting.set_value(value);
                               set(name, setting);
                           });
    const auto remove = [&data, written](const std::string& name) {
        const Settings all = ReadSettings(data, written);
        if (std::none_of(all.begin(), all.end(), [&](const GameSetting& each) { return each.key() == name; }))
            throw GameSettingNotFoundRpcException();
        data.Run("INSERT OR REPLACE INTO setting VALUES (?, NULL)", name);
    };
    backEnd.ForGameServers(&GameSettingsRemoteService::DeleteGameSettings, remove);
    backEnd.ForGameServers(&GameSettingsPlayerRemoteService::DeleteGameSettings, remove);
    backEnd.ForGameServers(&GameSettingsGameServerRemoteService::DeleteGameSettings, remove);

    backEnd.ForPlayers(
        &AdsRemoteService::GetAdsDefinition, [&backEnd, banner = ReadBanner(file, content)](PlayerId player) {
            // A newcomer shall play first. It greets who is back from a match, until they have taken the gift
            // that comes with it.
            Database& data = backEnd.Data();
            const bool hasPlayed = bool(data.Find<int>(
                "SELECT 1 FROM stat WHERE player = ? AND name LIKE '%games_played' AND value > 0", player));
            const bool hasGift = bool(data.Find<int>(
                "SELECT 1 FROM recipe WHERE player = ? AND code = 'FIRST_START_RECIPE'", player));
            if (!hasPlayed || hasGift) return std::string("{}");
            Json shown = banner;
            AddMember(shown, "isFirstStart", Json::Kind::Bool).boolean = true;
            return ToText(shown);
        });
}

}  // namespace game
