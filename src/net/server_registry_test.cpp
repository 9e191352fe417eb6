/*
 * Tests the registry against a fake back end whose settings each test chooses. The fixture's Init
 * stores new settings, lets the service load them and returns the failure's message, so one line
 * can check a whole configuration. The cases build on each other: the registry keeps its last good
 * list from one call to the next.
 */
#include "net/server_registry.h"

#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "settings/game_settings_manager.h"

namespace game {
namespace {

class ServerRegistryTest : public ServiceTest {
protected:
    ServerRegistryTest() {
        player->Player = std::make_shared<OrvexPlayer>("id", "12", "Ann", "");
        // The answer is built from the settings map at each request, so a changed map takes effect
        // with the next Load.
        backEnd.Answer(&GameSettingsRemoteService::GetGameSettings, [this] {
            std::vector<schema::game_settings::GameSetting> all;
            for (const auto& [key, value] : settings) {
                all.emplace_back().set_key(key);
                all.back().set_value(value);
            }
            return all;
        });
    }

    // The failure's message; empty for none.
    std::string Init(const std::string& regions, const std::string& testers = "") {
        // The second setting lists the testers' accounts; "12" is the player made in the
        // constructor, and the empty default makes them an ordinary player.
        settings = {{"regions", regions}, {"build_test_accounts", testers}};
        service->Load();
        try {
            ServerRegistry::Init();
            return "";
        } catch (const Exception& failure) {
            return failure.Message();
        }
    }
    static std::string Locations() {
        std::string all;
        for (const auto& server : ServerRegistry::GetServers()) all += server->Location + " ";
        return all;
    }

    const Ref<OrvexSettingsService> service = Add<OrvexSettingsService>();
    const Ref<OrvexPlayerService> player = Add<OrvexPlayerService>();
    std::map<std::string, std::string> settings;
};

// Its only server is disabled, which leaves an empty list for ordinary players.
constexpr const char* disabled =
    R"({"Servers":[{"Dns":"d","Location":"fra","DisplayName":"F","Ip":"1","Online":true,"Enabled":false}]})";
// "fra" has a translated name, "xxx" has none, so the two cover both ways to a display name.
constexpr const char* two =
    R"({"Servers":[{"Dns":"d","Location":"fra","DisplayName":"F","Ip":"1","Enabled":true},)"
    R"({"Dns":"e","Location":"xxx","DisplayName":"X","Ip":"2","Enabled":true}]})";

TEST_F(ServerRegistryTest, TakesTheEnabledServersOfTheBackEnd) {
    // Before Init the full list is refused, while a lookup by code already finds the test server.
    EXPECT_THROW(ServerRegistry::GetServers(), Exception);
    EXPECT_EQ(ServerRegistry::TryGetRegion("test"), ServerRegistry::TestServer());

    EXPECT_EQ(Init(disabled), "Servers configurations is invalid");
    // This text is no JSON; the parser's wording is left open and only the failure is checked.
    EXPECT_EQ(Init("Servers").empty(), false);
    // The entry has no Ip, and the message shows it as empty.
    EXPECT_EQ(Init(R"({"Servers":[{"Dns":"d","Location":"fra","DisplayName":"F","Enabled":true}]})"),
              "Server (Dns: d, Location: fra, DisplayName: F, Ip: ) configuration is invalid");
    EXPECT_FALSE(ServerRegistry::IsInitialized());

    // The same setting failed above for an ordinary player; for a tester the added test server
    // keeps the list from being empty.
    EXPECT_EQ(Init(disabled, "12"), "");
    EXPECT_EQ(Locations(), "test ");
    EXPECT_EQ(Init(two, "12"), "");
    EXPECT_EQ(Locations(), "fra xxx test ");
    EXPECT_EQ(Init(two), "");
    EXPECT_EQ(Locations(), "fra xxx ");
    // A failure takes nothing away.
    EXPECT_NE(Init("{}"), "");
    EXPECT_EQ(Locations(), "fra xxx ");

    EXPECT_EQ(ServerRegistry::TryGetRegion(""), nullptr);
    EXPECT_EQ(ServerRegistry::TryGetRegion("FRA"), nullptr);
    EXPECT_EQ(ServerRegistry::GetRegionDisplayName(*ServerRegistry::GetRegion("fra")), "Europe");
    EXPECT_EQ(ServerRegistry::GetRegionDisplayName(*ServerRegistry::GetRegion("xxx")), "X");
}

TEST_F(ServerRegistryTest, KeepsThePlayersChoice) {
    ASSERT_EQ(Init(two), "");
    // With two regions and nothing stored there is no choice; a single region would have been
    // returned without one.
    EXPECT_EQ(ServerRegistry::GetSelectedServer(), nullptr);
    const auto choice = ServerRegistry::GetRegion("xxx");
    Object::MakeWith<Component>("host")->StartRoutine(ServerRegistry::SaveSelectedServer(choice));
    // The steps give the routine time to finish saving.
    Loop::Step(0.02f);
    Loop::Step(0.02f);
    GameSettingsManager::Init();
    // Pointers are compared: the stored code "xxx" has to lead back to the very server in the
    // registry's list.
    EXPECT_EQ(ServerRegistry::GetSelectedServer(), choice);
}

}  // namespace
}  // namespace game
