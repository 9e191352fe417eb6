/*
 * Checks what each of three clients' radars shows: whom a team has in sight, where lost enemies
 * and the dead are remembered, and for how long. The fixture gives each client its own managers,
 * drawers, hat and dropped gun, with the cameras turned away. Tests then turn cameras with Look
 * and compare the one-line text that On makes from GetState. Calling On is part of the scenario,
 * as last positions come from the enemies that were in sight at the previous GetState of that same
 * client.
 */
#include "player/radar/radar_manager.h"

#include <gtest/gtest.h>

#include "engine/render/camera.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occlusion_control.h"
#include "player/test_players.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {
namespace {

// Shows what the team has in sight.
template <class T, class Key>
struct Drawer : T {
    explicit Drawer(Key key) : key(key) {}
    bool IsVisible(PlayerController&, bool spotted) override { return spotted; }
    Ref<Sprite> GetSprite(PlayerController&, bool) override { return nullptr; }
    Colour GetColor(PlayerController&, bool) override { return Colour::White; }
    // What the manager files the drawer under: a weapon id for the gun, a name for the hat.
    Key key;
};
struct GunDrawer : Drawer<IRadarWeaponDrawer, WeaponId> {
    using Drawer::Drawer;
    // The return type is qualified because inside this class the plain name means the method.
    game::WeaponId WeaponId() const override { return key; }
};
struct HatDrawer : Drawer<IRadarObjectDrawer, std::string> {
    using Drawer::Drawer;
    std::string Name() const override { return key; }
};

// Ann and cat are against bob. Each has a camera that sees all of them, until it is turned away.
class RadarManagerTest : public testing::Test {
protected:
    // Two passes over the clients: the first starts the managers everywhere and lets time run, the
    // second uses them. The cameras are turned away before the hat and the gun exist, so a test
    // begins with nothing in sight.
    RadarManagerTest() {
        players.Add("ann", Team::Ct, {-2, 0, 0});
        players.Add("cat", Team::Ct, {2, 0, 0});
        players.Add("bob", Team::Tr, {0, 0, 5}, 180);
        for (const char* name : names) {
            players.As(name, [&] { PlayerManager::Instance()->StartRoutine(MakeManagers()); });
            Look(name, false);
        }
        players.Run(0.5f);
        for (const char* name : names) {
            players.As(name, [&] {
                const Ref<RadarManager>& radar = RadarManager::Instance();
                radar->AddDrawer(std::make_shared<GunDrawer>(WeaponId::AKR));
                radar->AddDrawer(std::make_shared<HatDrawer>("Hat"));
                radar->SetPlayerController(players.Find(name));
                // Each client makes a hat of its own. Reports about objects carry only the name,
                // which is how ann's hat and cat's count as the same thing.
                const Ref<Object> hat = Object::Make("Hat");
                hat->SetPosition({0, 1, 3});
                hat->Add<BoxCollider>();
                const Ref<ObjectOcclusionController> occludee = hat->Add<ObjectOcclusionController>();
                occludee->PreInitialize();
                occludee->Initialize(false);
                OcclusionControl::Instance()->Register(occludee);
                // The same message on each client, at a spot between the two teams: z is 2, with
                // bob at 5.
                WeaponDropMessage gun;
                gun.weaponId = WeaponId::AKR;
                gun.position = {1, 0.2f, 2};
                WeaponDropManager::Instance()->DropInternal(gun);
            });
        }
        players.Run(0.2f);
    }
    static Routine MakeManagers() {
        co_yield WeaponDropManager::Instantiate(WeaponAssetNames::LoadWeaponParametersByIds({WeaponId::AKR}));
        co_yield RadarManager::Instantiate();
    }
    // Turns the camera of that client only, then lets 0.2 seconds pass for the reports to reach
    // the others.
    void Look(const char* name, bool atThem) {
        players.As(name, [&] { Camera::Main()->GetObject().SetAngles({0, atThem ? 0.0f : 180.0f, 0}); });
        players.Run(0.2f);
    }
    // "friends | enemies | last positions | deaths | things in sight", for whom the player of that client
    // follows.
    std::string On(const char* name) {
        // The timeout is 2 seconds, so the tests wait 2.1 to see something forgotten. Positions
        // show only as z, rounded: 4.9 + 0.5 is cut to 5, giving "bob5".
        return players.As(name, [&] {
            const RadarState state = RadarManager::Instance()->GetState(2);
            std::string text;
            for (const RoomPlayer& player : state.Teammates) text += player.Nickname() + " ";
            text += "|";
            for (const RoomPlayer& player : state.Enemies) text += " " + player.Nickname();
            for (const RadarState::PlayerInfos& infos : {state.LastPositions, state.DiedPlayers}) {
                text += " |";
                for (const auto& [player, info] : infos)
                    text += " " + player.Nickname() + std::to_string(int(info.Position.z + 0.5f));
            }
            text += " |";
            for (const auto& weapon : state.Weapons) text += weapon.Spotted ? " gun" : "";
            for (const auto& object : state.Objects) text += object.Spotted ? " hat" : "";
            return text;
        });
    }

    static constexpr const char* names[] = {"ann", "cat", "bob"};
    TestPlayers players;
};

TEST_F(RadarManagerTest, ATeamKnowsWhatAnyOfItSees) {
    EXPECT_EQ(On("cat"), "ann | | | |");
    Look("ann", true);
    EXPECT_EQ(On("cat"), "ann | bob | | | gun hat");
    EXPECT_EQ(On("bob"), "| | | |");

    // As long as one of them sees them.
    Look("cat", true);
    Look("ann", false);
    EXPECT_EQ(On("cat"), "ann | bob | | | gun hat");
    Look("cat", false);
    // The 5 was noted by the On("cat") just before, while bob was still in sight.
    EXPECT_EQ(On("cat"), "ann | | bob5 | |");
    EXPECT_EQ(On("ann"), "cat | | | |") << "her radar wasn't looked at while he was in sight";
    players.Run(2.1f);
    EXPECT_EQ(On("cat"), "ann | | | |");

    // Who watches somebody else tells nothing, but knows what that one's team does.
    players.As("ann", [&] { RadarManager::Instance()->SetPlayerController(players.Find("bob")); });
    Look("ann", true);
    EXPECT_EQ(On("cat"), "ann | | | |");
    Look("bob", true);
    EXPECT_EQ(On("ann"), "| cat | | | gun hat") << "she isn't among those whom she can see";
}

TEST_F(RadarManagerTest, WhoeverIsFollowedKnowsWhatTheirTeamSees) {
    Look("ann", true);
    players.As("cat", [&] { RadarManager::Instance()->SetPlayerController(players.Find("ann")); });
    EXPECT_EQ(On("cat"), "cat | bob | | | gun hat");

    // Who watched somebody and lives again tells what is in sight, also when it was before.
    players.As("ann", [&] { RadarManager::Instance()->SetPlayerController(players.Find("cat")); });
    // Bob is the one who kills; ann falls.
    players.Kill("bob", "ann");
    players.Run(2.1f);
    // Bob's camera is turned away, so ann could only show up as a death, and that is older than 2
    // seconds.
    EXPECT_EQ(On("bob"), "| | | |");
    players.Spawn("ann", Team::Ct, {-2, 0, 0});
    players.Run(0.2f);
    // Her camera has pointed at bob since the first Look, so nothing newly comes into view here.
    players.As("ann", [&] { RadarManager::Instance()->SetPlayerController(players.Find("ann")); });
    players.Run(0.2f);
    players.As("cat", [&] { RadarManager::Instance()->SetPlayerController(players.Find("cat")); });
    EXPECT_EQ(On("cat"), "ann | bob | | | gun hat");
}

TEST_F(RadarManagerTest, TheDeadAreRememberedWhereTheyFell) {
    Look("ann", true);
    EXPECT_EQ(On("cat"), "ann | bob | | | gun hat");
    players.Kill("ann", "bob");
    players.Run(0.5f);
    // Bob goes from the enemies to the deaths, without an entry among the last positions.
    EXPECT_EQ(On("cat"), "ann | | | bob5 | gun hat");
    // With the 0.5 seconds from before, this makes 2.5, past the timeout. The gun and the hat
    // stay, as ann still looks at them.
    players.Run(2);
    EXPECT_EQ(On("cat"), "ann | | | | gun hat");

    // The next round begins without anything.
    players.As("ann", [] {
        if (RoomClient::Current().IsMaster()) RadarManager::Instance()->ReCreate();
    });
    players.Run(0.3f);
    EXPECT_EQ(On("cat"), "ann | | | |");
}

}  // namespace
}  // namespace game
