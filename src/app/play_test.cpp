#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "engine/widgets/input_field.h"
#include "inventory/inventory_manager.h"
#include "items/cells/skin_item_view.h"
#include "localbackend/local_back_end.h"
#include "localbackend/test_players.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "menu/menu_test.h"
#include "menu/profile/player_stats_view.h"
#include "net/photon_matchmaker.h"
#include "net/server_registry.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"
#include "social/friends/friends_scroll_view.h"
#include "ui/dialogs/popup_menu.h"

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
    void EnterMenu() {
        player.Start(SceneNames::MainScene);
        player.WaitForMenu();
    }
    // Nobody is asked for the only region.
    void PressPlay() {
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("fra", "Test", "local:hub", "local:hub")});
        player.Press("PlayButton");
    }
    // Nothing answers until the line is back.
    void SearchInVain() {
        network.Cut("alice");
        PressPlay();
        player.Press("DeathMatch");
        player.Press("Confirm");
        ASSERT_TRUE(player.WaitUntil([] { return PhotonMatchmaker::IsSearching(); }));
    }
    static std::string TextOf(const char* name) { return Object::FindByName(name)->Find<Text>()->GetText(); }

    LocalNetwork network;
    RoomHub hub{{}};
    BackgroundBackEnd backEnd{{.port = 0, .content = "assets/BackEnd", .testToken = "secret"}};
    MenuPlayer player{backEnd.Port()};
};

TEST_F(PlayTest, LeadsFromTheMenuIntoAMatchAndBack) {
    EnterMenu();
    PressPlay();
    player.Press("DeathMatch");
    player.Press("Confirm");
    ASSERT_TRUE(player.WaitUntil([] { return GameManager::InGame(); })) << player.log.Text();
    ASSERT_TRUE(player.WaitUntil(
        [] { return GameController::Instance() && GameController::Instance()->GetCurrentState(); }));
    EXPECT_EQ(RoomClient::Current().LocalPlayer().Nickname(), "alice");

    GameManager::Instance()->ExitGame("Too bad");
    EXPECT_EQ(player.PressDialog(), "Attention: Too bad");
    player.TakeGift();
    // The last choice is the first proposal of the next time.
    player.Press("PlayButton");
    player.Press("Confirm");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Options"); }));
    EXPECT_EQ(TextOf("Mode"), "Team deathmatch");
}

TEST_F(PlayTest, NobodyPlaysTwiceAtATime) {
    EnterMenu();
    PressPlay();
    player.Press("DeathMatch");
    player.Press("Confirm");
    ASSERT_TRUE(player.WaitUntil(
        [] { return GameController::Instance() && GameController::Instance()->GetCurrentState(); }));
    const TestPlayer other(backEnd.Port(), "alice");
    // Not before the player wants it: the other would be thrown out in turn.
    EXPECT_EQ(player.PressDialog(),
              "Connection lost: Somebody has signed in with this account on another "
              "device. Press OK to play here instead");
    EXPECT_FALSE(RoomClient::Current().IsInRoom());
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("PlayButton") && !player.IsShown("Splash"); }))
        << player.log.Text();
}

TEST_F(PlayTest, ASearchEndsWithWhoSearches) {
    EnterMenu();
    SearchInVain();
    player.Press("SettingsTab");
    player.Press("SignOutNow");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("AccountSelect"); }));
    EXPECT_FALSE(PhotonMatchmaker::IsSearching());

    network.Restore("alice");
    player.Press("Token");
    ASSERT_TRUE(player.WaitUntil([&] { return player.IsShown("PlayButton") && !player.IsShown("Splash"); }));
    PressPlay();
    player.Press("DeathMatch");
    player.Press("Confirm");
    EXPECT_TRUE(player.WaitUntil([] { return GameManager::InGame(); })) << player.log.Text();
}

TEST_F(PlayTest, ASearchThatCantBeginSaysSoAndMayBeTriedAgain) {
    EnterMenu();
    RoomClient::Current().Connect("local:hub", 5055, "", "1.0");
    PressPlay();
    player.Press("DeathMatch");
    player.Press("Confirm");
    EXPECT_EQ(player.PressDialog(),
              "Connection failed: Can't reach the server. Please check your connection");
    EXPECT_TRUE(player.WaitUntil([] { return GameManager::InGame(); })) << player.log.Text();
}

TEST_F(PlayTest, WhoCantReachTheRoomsIsToldWhy) {
    EnterMenu();
    SearchInVain();
    EXPECT_EQ(player.PressDialog(),
              "Connection failed: Can't reach the server. Please check your connection\n"
              "(fra Master local:hub:5055 Unreachable)");
}

TEST_F(PlayTest, WhoGoesIntoALobbyPlaysWithIt) {
    EnterMenu();
    SearchInVain();
    player.Press("FriendsTab");
    player.Press("CreateLobby");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Members"); }));
    ASSERT_TRUE(player.WaitUntil([] { return !PhotonMatchmaker::IsSearching(); }));
    network.Restore("alice");
    // Until the lobby has a mode, the button asks for one.
    ASSERT_TRUE(
        player.WaitUntil([&] { return player.IsShown("Options") && TextOf("Mode") == "Bomb defuse"; }));
    player.Press("PlayButton");
    EXPECT_TRUE(player.WaitUntil([] { return GameManager::InGame(); })) << player.log.Text();
    EXPECT_TRUE(OrvexMatchmakingService::Instance()->CurrentLobby()->PhotonGame.Get());
}

// Also when the friends' own screen is the open one, below something else.
TEST_F(PlayTest, ANoticeLeadsToTheRequest) {
    EnterMenu();
    player.Press("FriendsTab");
    player.Press("CreateLobby");
    player.Press("Options");
    ASSERT_TRUE(player.WaitUntil([&] { return player.IsShown("GameModeSelectController"); }));
    OrvexFriendsService::Instance()->NewFriendshipRequestEvent.Invoke(
        std::make_shared<OrvexFriend>("7", "7", "Bob", ""));
    player.Press("Open");
    EXPECT_TRUE(player.WaitUntil(
        [&] { return player.IsShown("RequestsTab") && !player.IsShown("GameModeSelectController"); }));

    // Whoever waits there sees all others that come, below those who were there.
    const Ref<Object> requests = Object::FindByName("RequestsTab");
    ASSERT_TRUE(
        player.WaitUntil([&] { return requests->FindInChildren<FriendsPagingScrollView>()->FullyLoaded(); }));
    for (const char* name : {"Eve", "Dan", "Eve"}) {
        OrvexFriendsService::Instance()->NewFriendshipRequestEvent.Invoke(
            std::make_shared<OrvexFriend>(name, name, name, ""));
    }
    const auto names = [&] {
        std::string listed;
        for (const auto& row : requests->FindAllInChildren<FriendRowView>())
            listed += row->GetObject().FindDeep("Name")->Find<Text>()->GetText() + " ";
        return listed;
    };
    EXPECT_TRUE(player.WaitUntil([&] { return names() == "Eve Dan "; })) << names();
}

TEST_F(PlayTest, TheEventGivesRewardsAndLeadsToItsModes) {
    EnterMenu();
    PressPlay();
    player.Press("Close");
    ASSERT_TRUE(player.WaitUntil([&] { return !player.IsShown("GameModeSelectController"); }));
    OrvexPlayerStatsService::Instance()->SetIntStatToCache("event_2years_score", 500);
    player.Press("Event");
    const Ref<Object> dialog = Object::FindByName("EventDialog");
    ASSERT_TRUE(dialog);
    // One step is done, and half of the next one.
    EXPECT_EQ(RectPlacement::Of(*dialog->FindDeep("Filled")).Width(), 1.5f * 146);
    const size_t before = OrvexInventoryService::Instance()->GetInventoryItems().size();
    // The first reward is open to all, the second one came with the first step.
    for (const size_t taken : {1, 2}) {
        player.Press("GetItem");
        EXPECT_TRUE(player.WaitUntil(
            [&] { return OrvexInventoryService::Instance()->GetInventoryItems().size() == before + taken; }));
        // The next press finds the list as it is then.
        EXPECT_TRUE(player.WaitUntil([&] { return Scenes::FindComponents<Dialog>().empty(); }));
    }
    EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("GetItem"); }));
    player.Press("CaptureTheFlag");
    EXPECT_FALSE(dialog->IsActiveSelf());
    EXPECT_EQ(TextOf("Mode"), "Capture the flag");
    player.Press("PlayButton");
    EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("PastTime"); }));
    EXPECT_EQ(player.log.Count("error"), 0) << player.log.Text();
}

TEST_F(PlayTest, TheInventoryEquipsAndShowsItems) {
    EnterMenu();
    player.Press("InventoryTab");
    const auto isShown = [&](const char* name) {
        return player.WaitUntil([&] { return player.IsShown(name); });
    };
    ASSERT_TRUE(isShown("InventoryTabController") && isShown("CurrencyController"));
    // Taps the item and what its menu offers.
    const auto choose = [&](int definition, const std::string& action) {
        for (const Ref<SkinItemView>& cell : Scenes::FindComponents<SkinItemView>()) {
            if (cell->Item->Definition->Id != definition) continue;
            Tap(cell);
            for (const Ref<PopupItemView>& entry : Scenes::FindComponents<PopupItemView>()) {
                if (entry->GetText()->GetText() == action) return Tap(entry);
            }
        }
        ADD_FAILURE() << definition << " can't " << action;
    };
    // The rifle of one team.
    constexpr int tiger = 44003;
    choose(tiger, "Equip");
    EXPECT_TRUE(player.WaitUntil([] {
        const EquippedSkins skins = InventoryManager::Instance()->GetEquippedSkins();
        return skins.GetSkin(Team::Tr, WeaponId::AKR) && !skins.GetSkin(Team::Ct, WeaponId::AKR);
    }));

    // The menu makes room for the item, and comes back.
    EXPECT_TRUE(player.WaitUntil([&] { return !player.DialogButton() && !player.IsShown("Dialog"); }));
    choose(tiger, "Inspect");
    ASSERT_TRUE(isShown("InspectCanvas"));
    EXPECT_FALSE(player.IsShown("InventoryController"));
    EXPECT_EQ(Scenes::Active().Name(), "Inspect");
    EXPECT_EQ(TextOf("Name"), "AKR Tiger");
    player.Press("Close");
    EXPECT_TRUE(isShown("InventoryController"));
    EXPECT_EQ(Scenes::Active().Name(), SceneNames::MainScene);

    // Whoever comes back to the section begins with their items.
    player.Press("ShopButton");
    EXPECT_TRUE(isShown("ShopTabController"));
    player.Press("ProfileTab");
    player.Press("InventoryTab");
    EXPECT_TRUE(isShown("InventoryTabController"));
    EXPECT_FALSE(player.IsShown("ShopTabController"));
    EXPECT_EQ(player.log.Count("error"), 0) << player.log.Text();
}

TEST_F(PlayTest, TheProfileShowsAndChangesWhoThePlayerIs) {
    EnterMenu();
    const Ref<OrvexPlayerStatsService> stats = OrvexPlayerStatsService::Instance();
    const std::pair<const char*, int> values[] = {
        {"deathmatch_kills", 2}, {"defuse_kills", 1},         {"deathmatch_deaths", 1},
        {"deathmatch_shots", 3}, {"deathmatch_hits", 1},      {"level_id", 4},
        {"level_xp", 1700},      {"gun_defuse_akr_kills", 1}, {"gun_deathmatch_m4_kills", 2}};
    for (const auto& [name, value] : values) stats->SetIntStatToCache(name, value);
    player.Press("ProfileTab");
    ASSERT_TRUE(player.WaitUntil([&] { return !player.IsShown("PlayController"); }));
    const auto valueOf = [](const char* figure) {
        return Object::FindByName(figure)->FindDeep("Value")->Find<Text>()->GetText();
    };
    EXPECT_EQ(
        valueOf("Matches") + " " + valueOf("PlayTime") + " " + valueOf("Accuracy") + " " + TextOf("Ratio"),
        "0 0.0 33.3 3.00");
    EXPECT_EQ(Object::FindByName("KillsBar")->Find<Image>()->FillAmount(), 0.75f);
    EXPECT_EQ(TextOf("LevelId") + " " + TextOf("Xp"), "LEVEL 5 1700 / 3400 XP");
    EXPECT_EQ(RectPlacement::Of(*Object::FindByName("Filled")).Width(), 198);
    // The best guns first, then all others in their order.
    std::string guns;
    for (const auto& row : Scenes::FindComponents<WeaponStatsView>())
        guns += row->GetObject().FindDeep("WeaponName")->Find<Text>()->GetText() + " ";
    EXPECT_EQ(guns, "1. M4 2. AKR 3. G22 4. USP 5. P350 ");

    player.Press("PlayerName");
    Object::FindByName("Field")->Find<InputField>()->SetText("Zoe");
    player.Press("Ok");
    EXPECT_TRUE(player.WaitUntil([] { return TextOf("PlayerName") == "Zoe"; }));
    // The picture is given back once, though two dialogs have closed.
    EXPECT_FALSE(player.IsShown("Framed"));
    player.Press("Picture");
    player.Press("Avatar4");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Framed"); }));
    EXPECT_FALSE(player.IsShown("AvatarDialog") || player.IsShown("Library"));
    EXPECT_EQ(player.log.Count("SetAvatarAsync"), 1);

    // Somebody asks to be a friend.
    const auto bob = std::make_shared<OrvexFriend>("7", "7", "Bob", "");
    OrvexFriendsService::Instance()->NewFriendshipRequestEvent.Invoke(bob);
    ASSERT_TRUE(player.WaitUntil([&] { return player.IsShown("Notification"); }));
    EXPECT_EQ(Object::FindByName("Notification")->FindDeep("PlayerName")->Find<Text>()->GetText(), "Bob");
    player.Press("Open");
    EXPECT_FALSE(player.IsShown("Notification"));
    EXPECT_TRUE(player.IsShown("FriendsController"));
    EXPECT_EQ(player.log.Count("error"), 0) << player.log.Text();
}

}  // namespace
}  // namespace game
