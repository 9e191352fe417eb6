/*
 * Runs a whole match inside one process: a hub, a network whose clock the loop drives, and one
 * client that plays alone. The fixture loads the scene, sets bomb, team and spawn point, and steps
 * frames until the player is there. Each test then acts through the public interface or raw input
 * and steps on until the effect shows, with a limit so that a failure ends instead of hanging.
 */
#include "devtools/level_testing.h"

#include <gtest/gtest.h>

#include "devtools/weapon_item.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "engine/widgets/test_touch.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_controller.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"

namespace game {
namespace {

class LevelTestingTest : public testing::Test {
protected:
    LevelTestingTest() {
        // The name under which the hub is opened is the one that "local:hub" points to in the
        // settings below; the two must agree.
        network.Open("hub", hub);
        RoomClient::Current().SetLocalNetwork(&network, "alone");
        RoomClient::Current().SetSettings("local:hub", RoomClient::defaultPort, "");
        RoomClient::Current().RunInLoop();
        // The network gets 16 ms in each frame, whatever time the step itself is given, so Step(0)
        // moves it on too.
        Loop::Add(FramePhase::Input, [this] { network.Advance(16); });
        Scenes::Load("LevelTesting");
        Loop::Step(0);
        match = Scenes::FindComponent<LevelTesting>();
        match->SetBombEnabled(true);
        match->SetTeam(Team::Tr);
        match->SetSpawnPoint({{21.5f, 0.1f, -3}, {}});
        // Nothing is asserted here, so tests that need the player check for one first.
        Loop::StepUntil([&] { return bool(match->GetPlayer()); });
    }

    // Order matters: network and hub come before the client and so outlive it, and the scope comes
    // after the client, so that RoomClient::Current() in the constructor body finds this one.
    LocalNetwork network;
    RoomHub hub;
    Client client;
    const Client::Scope scope{client};
    Ref<LevelTesting> match;
};

TEST_F(LevelTestingTest, WhoeverIsKilledFallsAndComesBack) {
    ASSERT_TRUE(match->GetPlayer());
    for (int i = 0; i < 60; ++i) Loop::Step(1.0f / 60);

    // Player, id and place are taken before the hit, because GetPlayer() gives way to somebody new
    // after the death.
    const Ref<PlayerController> player = match->GetPlayer();
    const int id = player->PlayerId();
    const Vector3 place = player->Transform().Position();
    HitsMessage message;
    message.direction = {0, 0, 1};
    message.weaponId = WeaponId::AKR;
    message.hits.resize(1);
    // Ten times the 100 health of a fresh player, so one hit is enough.
    message.hits[0].Damage = 1000;
    message.hits[0].Bone = BoneId::Spine2;
    player->HitController()->Hit(message, nullptr);
    const auto ragdoll = [&] { return RagdollManager::Instance()->GetPlayerRagdoll(id); };
    ASSERT_TRUE(Loop::StepUntil([&] { return bool(ragdoll()); }, 30));
    // Upright, where they stood, though they saw only their arms.
    const Vector3 head = ragdoll()->BipedMap()->Head->Position();
    EXPECT_NEAR(head.x, place.x, 0.3f);
    // Between 1.4 and 1.8 above the feet passes; a body that begins lying down does not.
    EXPECT_NEAR(head.y, place.y + 1.6f, 0.2f);
    EXPECT_NEAR(head.z, place.z, 0.3f);
    EXPECT_TRUE(Loop::StepUntil([&] { return bool(match->GetPlayer()); }, 60));
}

TEST_F(LevelTestingTest, ToolsGiveAnyWeapon) {
    ASSERT_TRUE(match->GetPlayer());
    // Press and release each get a frame of their own, so that the loop sees both changes.
    const auto press = [](Key key) {
        Input::FeedKey(key, true);
        Loop::Step(1.0f / 60);
        Input::FeedKey(key, false);
        Loop::Step(1.0f / 60);
    };
    press(Key::M);
    for (const Ref<WeaponItem>& item : Scenes::FindComponents<WeaponItem>()) {
        if (item->Text->GetText() == "M4") item->Button->Clicked();
    }
    EXPECT_EQ(match->GetPlayer()->WeaponryController()->CurrentWeapon()->WeaponId(), WeaponId::M4);
    // Choosing a weapon also puts the tools away, so no item is found any more.
    EXPECT_TRUE(Scenes::FindComponents<WeaponItem>().empty());
}

TEST_F(LevelTestingTest, TheInterfaceIsHiddenAndComesBack) {
    const Ref<Canvas> canvas = Object::FindByName("Canvas")->Find<Canvas>();
    // The first tap must hide the canvas and the second show it again, so the button has to work
    // while the canvas is off.
    for (const bool isShown : {false, true}) {
        Tap(*Object::FindByName("HideInterface"));
        EXPECT_EQ(canvas->IsEnabled(), isShown);
    }
}

TEST_F(LevelTestingTest, AfterABombAllBeginsAnew) {
    ASSERT_TRUE(match->GetPlayer());
    ASSERT_TRUE(Loop::StepUntil([] { return BombManager::Instance()->IsBomberMe(); }, 60));
    const Box site = BombManager::Instance()->BombSites()[0]->Bounds();
    BombManager::Instance()->PlantBomb(site.centre, 0);
    ASSERT_TRUE(Loop::StepUntil([] { return BombManager::Instance()->IsDetonated(); }, 60 * 60));
    // OnDetonated waits 3 seconds before it restarts; 4 * 60 frames leave one second to spare.
    ASSERT_TRUE(Loop::StepUntil([] { return !BombManager::Instance()->IsDone(); }, 4 * 60));
    EXPECT_TRUE(
        Loop::StepUntil([&] { return match->GetPlayer() && BombManager::Instance()->IsBomberMe(); }, 2 * 60));
}

TEST_F(LevelTestingTest, ALostConnectionComesBack) {
    ASSERT_TRUE(match->GetPlayer());
    network.Cut("alone");
    // At 16 ms a frame, 1200 frames give the network 19.2 seconds in which to notice the cut.
    ASSERT_TRUE(Loop::StepUntil([&] { return !match->GetPlayer(); }, 1200));
    network.Restore("alone");
    ASSERT_TRUE(Loop::StepUntil([&] { return bool(match->GetPlayer()); }, 1200));
    EXPECT_EQ(match->GetPlayer()->GetHealth(), 100);
    // The condition never holds, so this runs all 30 frames and shows that the new player stays.
    Loop::StepUntil([] { return false; }, 30);
    EXPECT_TRUE(match->GetPlayer());
}

}  // namespace
}  // namespace game
