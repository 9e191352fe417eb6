#include <filesystem>

#include "localbackend/local_back_end.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "menu/menu_test.h"
#include "net/server_registry.h"
#include "play/lobby_operations.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"

namespace game {
namespace {

// One player's whole game, with a back end and rooms of its own.
class PlayTest : public testing::Test {
protected:
    PlayTest() {
        network.Open("hub", hub);
        RoomClient::Current().SetLocalNetwork(&network, "alice");
        RoomClient::Current().RunInLoop();
        Loop::Add(FramePhase::Input, [this] { network.Advance(17); });
    }
    // There is only one region, and it is chosen.
    void EnterMenu() {
        player.Start(SceneNames::MainScene);
        player.Press("Token");
        player.Press("CloseAd");
        player.Press("TakeGift");
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("fra", "Test", "local:hub", "local:hub")});
        player.Press("PlayButton");
        player.Press("Row");
    }
    static std::string TextOf(const char* name) { return Object::FindByName(name)->Find<Text>()->GetText(); }

    LocalNetwork network;
    RoomHub hub{{}};
    BackgroundBackEnd backEnd{{.port = 0, .content = "assets/BackEnd", .testToken = "secret"}};
    MenuPlayer player{backEnd.Port()};
};

TEST_F(PlayTest, LeadsFromTheMenuIntoAMatchAndBack) {
    EnterMenu();
    player.Press("DeathMatch");
    player.Press("Confirm");
    ASSERT_TRUE(player.WaitUntil([] { return GameManager::InGame(); })) << player.log.Text();
    ASSERT_TRUE(player.WaitUntil(
        [] { return GameController::Instance() && GameController::Instance()->GetCurrentState(); }));
    EXPECT_EQ(RoomClient::Current().LocalPlayer().Nickname(), "alice");

    GameManager::Instance()->ExitGame("Too bad");
    EXPECT_EQ(player.PressDialog(), "Attention: Too bad");
    player.Press("CloseAd");
    // The last choice is the first proposal of the next time.
    player.Press("PlayButton");
    player.Press("Confirm");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Options"); }));
    EXPECT_EQ(TextOf("Mode"), "Team deathmatch");
}

}  // namespace
}  // namespace game
