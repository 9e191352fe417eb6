#include "core/build_flavor.h"

#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "engine/assets/device_info.h"

namespace game {
namespace {

TEST(BuildFlavor, TestBuildsHaveALetterInTheirVersion) {
    Client client;
    Client::Scope scope(client);
    const std::pair<const char*, bool> cases[] = {
        {"1.2.3", false}, {"1.2.3b", true}, {"1.2.3rc1", true}, {"1.2.3r", false}};
    for (const auto& [version, isTest] : cases) {
        DeviceInfo::Current().version = version;
        EXPECT_EQ(BuildFlavor::IsTestBuild(), isTest) << version;
    }
}

class TestAccountTest : public ServiceTest {};

TEST_F(TestAccountTest, OnlyWholeIdsCount) {
    const Ref<OrvexSettingsService> settings = Add<OrvexSettingsService>();
    const Ref<OrvexPlayerService> player = Add<OrvexPlayerService>();
    std::optional<std::string> accounts;
    backEnd.Answer(&GameSettingsRemoteService::GetGameSettings, [&] {
        std::vector<schema::game_settings::GameSetting> all;
        if (accounts) {
            all.emplace_back().set_key("build_test_accounts");
            all.back().set_value(*accounts);
        }
        return all;
    });
    const struct {
        std::optional<std::string> accounts;
        const char* uid;
        bool isListed;
    } cases[] = {
        {std::nullopt, "12", false}, {"", "12", false},        {"12", "12", true},
        {"123, 512", "12", false},   {"[512;12]", "12", true}, {"12 a12", "a12", true},
        {"123, 512", "", false},
    };
    for (const auto& [list, uid, isListed] : cases) {
        accounts = list;
        settings->Load();
        player->Player = std::make_shared<OrvexPlayer>("id", uid, "Ann", "");
        EXPECT_EQ(BuildFlavor::IsTestAccount(), isListed) << list.value_or("no list") << " " << uid;
    }
}

}  // namespace
}  // namespace game
