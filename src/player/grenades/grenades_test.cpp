/*
 * Plays whole scenes with several simulated clients, each with a world and a room connection of
 * its own. Add brings in a player with a GrenadeManager, Throw or the inputs start a grenade, and
 * players.Run lets time pass. Then the tests compare what the clients see, hear and suffer.
 * Singletons and object lookups answer for the current client, so they are called inside
 * players.As. The message test needs no players and checks the written bytes alone.
 */
#include <gtest/gtest.h>

#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "matchdata/player_properties.h"
#include "player/grenades/dropped_grenade_controller.h"
#include "player/grenades/grenade_effect_emitter.h"
#include "player/grenades/grenade_messages.h"
#include "player/markers/marker_controls.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "settings/controls_settings_manager.h"

namespace game {
namespace {

// Players with grenades on a floor of concrete.
class GrenadesTest : public testing::Test {
protected:
    // The floor is 1 thick with its middle at -0.5, so its top is at height 0, where the players
    // are placed. The markers must be there because SmokeEffectController::Init asks
    // MarkerControls for its collider.
    explicit GrenadesTest(const LinkWeather& weather = {}) : players(weather) {
        players.prepareWorld = [] {
            AddSurface({0, -0.5f, 0}, {200, 1, 200});
            const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
            Object::MakeWith<MarkerControls>("Markers", Ref<Object>(&canvas->GetObject()));
        };
    }

    // AKR is in the list beside the grenades, so a test can try to throw something that is no
    // grenade. The run at the end gives the routine that makes the manager time to finish before
    // the test goes on.
    void Add(const std::string& name, Team team, Vector3 place, float yaw = 0) {
        players.Add(name, team, place, yaw);
        players.As(name, [&] {
            Object::MakeWith<Component>("maker")->StartRoutine(
                GrenadeManager::Instantiate(WeaponAssetNames::LoadWeaponParametersByIds(
                    {WeaponId::AKR, WeaponId::GrenadeHE, WeaponId::GrenadeSmoke, WeaponId::GrenadeFlash,
                     WeaponId::GrenadeSnowball})));
            players.Find(name)->SetMainCamera(Camera::Main());
            players.Find(name)->SetFPSView();
        });
        players.Run(0.2f);
    }
    // On the current client: something to bounce off, which stops blasts and sight.
    static void AddSurface(Vector3 place, Vector3 size, Vector3 angles = {}) {
        const Ref<BoxCollider> box = Object::MakeWith<BoxCollider>("surface");
        box->GetObject().SetLayer(Layers::Bullet);
        box->GetObject().SetTag(SurfaceTypeTags::GetTag(SurfaceType::Concrete));
        box->GetObject().SetPosition(place);
        box->GetObject().SetAngles(angles);
        box->SetSize(size);
    }
    // Goes straight to the manager, past buttons, hands and inventory, so a test sets the exact
    // start and direction.
    void Throw(const std::string& who, WeaponId weapon, Vector3 from, Vector3 direction = {},
               ThrowType type = ThrowType::Far) {
        players.As(who, [&] {
            GrenadeManager::Instance()->ThrowGrenade(weapon, from, direction, 0, type, InventoryItemId::None);
        });
    }
    // Gives the number and kind of each grenade in the air as this client knows them, each
    // followed by a space, such as "0GrenadeHE 4GrenadeFlash ". Empty means that nothing flies.
    // Comparing these texts compares both the numbering and the kinds.
    std::string Flying(const std::string& seenBy) {
        return players.As(seenBy, [] {
            std::string all;
            for (const auto& [id, flight] : GrenadeManager::Instance()->ActiveGrenades())
                all += std::to_string(id) + ToText(flight.grenade->Parameters()->Id()) + " ";
            return all;
        });
    }
    // Reads the value on the player's own client. The blast test holds it against what the others
    // see.
    int Health(const std::string& who) {
        return players.As(who,
                          [] { return PlayerProperties::GetHealth(RoomClient::Current().LocalPlayer()); });
    }

    TestPlayers players;
};

// Clients read each other's records, so a field that changes its place or size must show up here.
// In the batch each list is preceded by its own length, so the two lists can differ in length, as
// a later test makes them.
TEST(GrenadeMessagesTest, Bytes) {
    const GrenadeThrowMessage thrown{WeaponId::GrenadeFlash, {1, 2, 3}, {0, 0.5f, 1}, ThrowType::Far, 0, 0};
    const std::vector<uint8_t> expected{0x5D, 0,    0, 0, 0, 0, 0x80, 0x3F, 0, 0,    0, 0x40, 0,    0,
                                        0x40, 0x40, 0, 0, 0, 0, 0,    0,    0, 0x3F, 0, 0,    0x80, 0x3F,
                                        1,    0,    0, 0, 0, 0, 0,    0,    0, 0,    0, 0};
    EXPECT_EQ(WriteRecord(thrown), expected);
    const GrenadeDetonationMessage batch{{5}, {{1, 2, 3}}};
    EXPECT_EQ(WriteRecord(batch),
              (std::vector<uint8_t>{1, 0, 5, 1, 0, 0, 0, 0x80, 0x3F, 0, 0, 0, 0x40, 0, 0, 0x40, 0x40}));
}

TEST_F(GrenadesTest, ButtonsThrowNearAndFar) {
    Add("ann", Team::Ct, {0, 0, 0});
    // The wait lets the weapon be drawn before the test presses a button.
    const auto give = [&](WeaponId weapon) {
        players.As("ann", [&] {
            players.Find("ann")->WeaponryController()->SetWeapon(weapon, WeaponSetMode::SetAndTake);
        });
        players.Run(0.6f);
    };
    // Letting go is only set here, and the client notices it in the next Run. That is why speed()
    // directly after a press must still be 0.
    const auto press = [&](bool fire, bool second, float seconds) {
        players.inputs["ann"].Fire = fire;
        players.inputs["ann"].Aim = second;
        players.Run(seconds);
        players.inputs["ann"] = {};
    };
    const auto inHand = [&] {
        return players.As("ann", [&] {
            return ToText(players.Find("ann")->WeaponryController()->CurrentWeapon()->WeaponId());
        });
    };
    // Takes the last entry, the grenade with the highest number, and gives 0 when nothing flies.
    const auto speed = [&] {
        return players.As("ann", [&] {
            const auto& flying = GrenadeManager::Instance()->ActiveGrenades();
            return flying.empty()
                       ? 0
                       : flying.rbegin()->second.grenade->GetObject().Find<RigidBody>()->Velocity().Length();
        });
    };

    // With one button the time it is held decides: 0.5 s throws far and 0.1 s near. With the
    // second button enabled the time doesn't matter: Fire throws far even after 0.1 s, and Aim
    // near even after 0.5 s.
    const struct {
        bool fire, second, hasSecondButton;
        float seconds;
        bool far;
    } cases[] = {{true, false, false, 0.5f, true},
                 {true, false, false, 0.1f, false},
                 {true, false, true, 0.1f, true},
                 {false, true, true, 0.5f, false}};
    for (const auto& each : cases) {
        players.As("ann", [&] {
            ControlsSettingsManager::Instance()->Settings()->IsGrenadeSecondButtonEnabled =
                each.hasSecondButton;
        });
        give(WeaponId::GrenadeHE);
        press(each.fire, each.second, each.seconds);
        EXPECT_EQ(speed(), 0) << "only when the button is let go";
        players.Run(0.15f);
        // The tolerance can't mix up the two throws: far is 16.5 to 19.5 and near is 6.1 to 9.1.
        EXPECT_NEAR(speed(), each.far ? 18 : 7.6f, 1.5f) << each.seconds;
        EXPECT_EQ(inHand(), "GrenadeHE");
        players.Run(0.6f);
        EXPECT_EQ(inHand(), "Knife") << "it is used up";
        // The grenade must have gone off before the next case, or speed() would find it where 0 is
        // expected.
        players.Run(2);
    }

    // Another weapon right after the throw.
    give(WeaponId::GrenadeHE);
    press(true, false, 0.1f);
    players.Run(0.1f);
    // The change comes 0.1 s after letting go, sooner than the loop above waits for the hand to
    // change to the knife. The thrown grenade must be gone from the weapons all the same.
    players.inputs["ann"].Slot = 3;
    players.Run(0.1f);
    players.inputs["ann"] = {};
    players.As("ann", [&] {
        EXPECT_FALSE(players.Find("ann")->WeaponryController()->HasWeapon(WeaponId::GrenadeHE));
    });
    // The same object comes again, whatever it did last.
    give(WeaponId::GrenadeHE);
    EXPECT_EQ(inHand(), "GrenadeHE");

    // There is always another snowball.
    give(WeaponId::GrenadeSnowball);
    press(true, false, 0.1f);
    players.Run(1.5f);
    EXPECT_EQ(inHand(), "GrenadeSnowball");
    press(true, false, 0.1f);
    players.Run(0.1f);
    EXPECT_GT(speed(), 1);
    EXPECT_EQ(players.complaints, "");
}

TEST_F(GrenadesTest, OthersSeeItLeaveTheHand) {
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {3, 0, 5}, 180);
    // Looks at ann through bob's client. The weapon type alone isn't enough, as a thrown grenade
    // can still be the current weapon with its model hidden.
    const auto isInHand = [&] {
        return players.As("bob", [&] {
            const Ref<WeaponController> weapon = players.Find("ann")->WeaponryController()->CurrentWeapon();
            return weapon->WeaponType() == WeaponType::Grenade &&
                   weapon->LodGroup()->MeshRenderers()[0]->IsEnabled();
        });
    };
    // A snowball is thrown at once, and there is another one.
    for (const WeaponId weapon : {WeaponId::GrenadeHE, WeaponId::GrenadeSnowball}) {
        const bool isSnow = weapon == WeaponId::GrenadeSnowball;
        players.As("ann", [&] {
            players.Find("ann")->WeaponryController()->SetWeapon(weapon, WeaponSetMode::SetAndTake);
        });
        players.Run(1);
        EXPECT_TRUE(isInHand());
        players.inputs["ann"].Fire = true;
        players.Run(0.4f);
        // Fire is still held here: the HE grenade waits in the hand, while the snowball has
        // already left it. After letting go both hands are empty, and a second later only the
        // snowball is back.
        EXPECT_EQ(isInHand(), !isSnow);
        players.inputs["ann"] = {};
        players.Run(0.3f);
        EXPECT_FALSE(isInHand());
        players.Run(1);
        EXPECT_EQ(isInHand(), isSnow);
    }
}

class FarAwayGrenadesTest : public GrenadesTest {
protected:
    // The delay and its jitter make a throw reach the other client late and unevenly.
    FarAwayGrenadesTest() : GrenadesTest({.latency = 60, .jitter = 40}) {}
};

// Each client lets it fly by itself, with frames of its own.
TEST_F(FarAwayGrenadesTest, LandInOnePlaceForEverybody) {
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {30, 0, 0});
    // Each client computes the flight against its own world, so both need the same obstacles.
    for (const char* name : {"ann", "bob"}) {
        players.As(name, [] {
            AddSurface({1, 1, 9}, {8, 4, 0.5f}, {0, 25, 0});
            AddSurface({6, 0.3f, 4}, {2, 0.6f, 2}, {0, 10, 20});
        });
    }
    // The smoke grenade stays where it came to rest after going off, so its place can still be
    // read when Flying is empty.
    const auto place = [&](const char* name) {
        return players.As(name, [] { return Object::FindByName("Grenade_GrenadeSmoke")->Position(); });
    };
    for (const float side : {-0.1f, 0.15f, 0.4f}) {
        Throw("ann", WeaponId::GrenadeSmoke, {0, 1.6f, 0}, {side, 0.3f, 1});
        // The clients are stepped by hand to give them different frames. Ann makes 400 steps of 16
        // ms, which is 6.4 s, and bob makes 134 steps of 48 ms, about the same time. The resting
        // places must still agree within 0.01.
        for (int frame = 0; frame < 400; ++frame) {
            players.room.network.Advance(16);
            players.As("ann", [] { Loop::Step(0.016f); });
            if (frame % 3 == 0) players.As("bob", [] { Loop::Step(0.048f); });
        }
        EXPECT_EQ(Flying("ann") + Flying("bob"), "") << "it has gone off";
        EXPECT_LT(Vector3::Distance(place("ann"), place("bob")), 0.01f)
            << place("ann").x << " " << place("ann").z << " against " << place("bob").x << " "
            << place("bob").z;
        // Guards against agreeing only because the grenade never left the thrower.
        EXPECT_GT(place("ann").Length(), 3);
        players.Run(12);
    }
}

TEST_F(GrenadesTest, AllCountTheSameNumbers) {
    // Keeps bob's place in the room during the cut, so that he can rejoin it later.
    players.room.options.playerTimeToLive = 25000;
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {30, 0, 0});
    // This throw takes number 0. The three bad ones that follow, a weapon that is no grenade, an
    // unknown throw type and a position that is no number, take 1, 2 and 3, so the flash gets 4.
    Throw("ann", WeaponId::GrenadeHE, {0, 1, 20});
    players.Run(0.15f);
    // What nobody can throw uses up its number, and nothing else.
    Throw("bob", WeaponId::AKR, {0, 1, 20});
    Throw("bob", WeaponId::GrenadeHE, {0, 1, 20}, {}, ThrowType(7));
    Throw("bob", WeaponId::GrenadeHE, {0, NAN, 20});
    Throw("bob", WeaponId::GrenadeFlash, {0, 1, 20});
    players.Run(0.15f);
    EXPECT_EQ(Flying("ann"), "0GrenadeHE 4GrenadeFlash ");
    EXPECT_EQ(Flying("bob"), Flying("ann"));

    // Who comes later, or comes back, has the same.
    Add("cat", Team::Ct, {-30, 0, 0});
    players.Run(2);
    // Number 5 is thrown before bob drops out and has gone off by the time he is back. Cat's two
    // throws must therefore be 6 and 7 on each client, including the one that joined late and the
    // one that rejoined.
    Throw("ann", WeaponId::GrenadeSmoke, {0, 1, 20});
    const auto isInRoom = [&] { return players.As("bob", [] { return RoomClient::Current().IsInRoom(); }); };
    players.room.network.Cut("bob");
    players.room.Until([&] { return !isInRoom(); });
    players.room.network.Restore("bob");
    players.As("bob", [] { RoomClient::Current().ReconnectAndRejoin(); });
    players.room.Until(isInRoom);
    players.Run(1);
    Throw("cat", WeaponId::GrenadeSmoke, {0, 1, 20});
    Throw("cat", WeaponId::GrenadeHE, {0, 1, 20});
    players.Run(0.2f);
    for (const char* name : {"ann", "bob", "cat"})
        EXPECT_EQ(Flying(name), "6GrenadeSmoke 7GrenadeHE ") << name;

    // Nobody sets one off before its time. Of two reports the first counts; one that says too little is no
    // harm.
    players.As("bob", [] {
        // Three numbers come with two places, so 8 has none, and it hasn't been thrown yet either.
        // Afterwards 6 is gone and 7 flies on.
        GrenadeManager::Instance()->PhotonView()->CallBuffered(
            "DetonateViaServer",
            {WriteRecord(GrenadeDetonationMessage{{6, 7, 8}, {{0, 1, 20}, {0, 1, 20}}})});
    });
    players.Run(0.2f);
    for (const char* name : {"ann", "bob", "cat"}) EXPECT_EQ(Flying(name), "7GrenadeHE ") << name;

    // A new round.
    Throw("ann", WeaponId::GrenadeSmoke, {0, 1, 20});
    players.Run(0.1f);
    // Ann alone calls this, yet it must clear the grenades on each client and start the numbers at
    // 0 again, which cat's next throw shows.
    players.As("ann", [] { GrenadeManager::Instance()->ReCreate(); });
    players.Run(0.1f);
    Throw("cat", WeaponId::GrenadeHE, {0, 1, 20});
    players.Run(0.1f);
    for (const char* name : {"ann", "bob", "cat"}) {
        EXPECT_EQ(Flying(name), "0GrenadeHE ") << name;
        players.As(name, [] { EXPECT_FALSE(Object::FindByName("Grenade_GrenadeSmoke")); });
    }
}

TEST_F(GrenadesTest, ABlastHurtsWhoIsNearAndNotBehindAWall) {
    // The blast is at x 0, z 20. Bob and dan both stand 2 m from it, so only their team sets them
    // apart. Cat is 3 m away with the wall between, and ann, 20 m off, is out of reach.
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {2, 0, 20});
    Add("cat", Team::Tr, {-3, 0, 20});
    Add("dan", Team::Ct, {0, 0, 22});
    for (const char* name : {"ann", "bob", "cat", "dan"}) {
        players.As(name, [] { AddSurface({-1.5f, 1.5f, 20}, {0.3f, 3, 6}); });
    }
    Throw("ann", WeaponId::GrenadeHE, {0, 0.2f, 20});
    players.Run(2.3f);
    EXPECT_EQ(Health("ann"), 100);
    EXPECT_LT(Health("bob"), 70);
    EXPECT_GT(Health("bob"), 20);
    EXPECT_EQ(Health("cat"), 100) << "behind the wall";
    EXPECT_EQ(Health("dan"), 100) << "on the thrower's side";
    // What bob's client lost must also have reached the others.
    for (const char* name : {"ann", "cat"}) {
        players.As(name, [&] { EXPECT_EQ(players.Find("bob")->GetHealth(), Health("bob")); });
    }
    // Nobody is safe from their own.
    Throw("ann", WeaponId::GrenadeHE, {0, 0.2f, 0.5f});
    players.Run(2.3f);
    EXPECT_LT(Health("ann"), 50);
}

TEST_F(GrenadesTest, EachHearsItFromWhereTheyAre) {
    Add("ann", Team::Ct, {0, 0, 0});
    Add("victim", Team::Tr, {0, 0, 9});
    Add("witness", Team::Tr, {20, 0, 9});
    const std::string names[] = {"ann", "victim", "witness"};
    std::map<std::string, std::unique_ptr<HeardSounds>> ears;
    // The recorders start before the throw, each on its own client, so that the sound of the drop
    // isn't missed.
    for (const std::string& name : names)
        players.As(name, [&] { ears[name] = std::make_unique<HeardSounds>(); });
    Throw("ann", WeaponId::GrenadeHE, {0, 1.6f, 0}, {0, 0.3f, 1}, ThrowType::Near);
    players.Run(2.3f);
    const std::string places[] = {"Explosion Distance_enemy=", "FpsDrop", "TpsDrop", "EarRinging"};
    // One row for each listener and one column for each entry of places, with x for heard. All
    // hear the explosion. The thrower gets the first-person drop and the others the third-person
    // one, and only the victim is near enough for ringing ears.
    const std::string expected[] = {"xx  ", "x xx", "x x "};
    for (int i = 0; i < 3; ++i) {
        players.As(names[i], [&] {
            const std::string all = ears[names[i]]->Take();
            std::string heard;
            for (const std::string& sound : places) heard += all.find(sound) == all.npos ? ' ' : 'x';
            EXPECT_EQ(heard, expected[i]) << names[i] << " hears " << all;
            ears[names[i]] = nullptr;
        });
    }
}

// How white the picture is, 0 to 1.
float Blindness() {
    // Without a flash controller the picture counts as clear, so this can be asked before anything
    // has gone off.
    const Ref<Object> flash = Object::FindByName("FlashbangEffectController");
    return flash ? flash->Find<RawImage>()->GetColour().a : 0;
}

TEST_F(GrenadesTest, AFlashBlindsWhoLooksAtIt) {
    // The flash goes off near the origin. Near faces it and away has turned round at a similar
    // distance, while far and ann stand 25 m and 60 m off.
    Add("ann", Team::Ct, {0, 0, -60});
    Add("near", Team::Tr, {0, 0, -5});
    Add("away", Team::Tr, {3, 0, -5}, 180);
    Add("wall", Team::Tr, {-8, 0, -5});
    Add("far", Team::Tr, {0, 0, -25});
    // Only this client needs the wall, since each one works out its own blindness. The line from
    // the player to the flash crosses z -3 at x -4.8, and the box reaches from x -11 to -3.
    players.As("wall", [] { AddSurface({-7, 1.5f, -3}, {8, 3, 0.3f}); });
    Throw("ann", WeaponId::GrenadeFlash, {0, 0.2f, 0});
    const auto blindness = [&](const char* name) { return players.As(name, &Blindness); };
    players.room.Until([&] { return blindness("near") > 0; });
    players.Run(0.6f);
    EXPECT_GT(blindness("near"), 0.9f);
    EXPECT_GT(blindness("away"), 0);
    EXPECT_LT(blindness("away"), 0.6f);
    for (const char* name : {"ann", "wall", "far"}) EXPECT_EQ(blindness(name), 0) << name;
    players.Run(4);
    EXPECT_EQ(blindness("near"), 0);
}

TEST_F(GrenadesTest, SmokeIsThereForEverybodyAlsoForWhoWasDead) {
    Add("ann", Team::Ct, {0, 0, 20});
    Add("bob", Team::Tr, {0, 0, -20});
    // Bob is dead when the grenade is thrown and comes back inside the cloud, so his client must
    // have kept it going meanwhile.
    players.As("bob", [&] { players.Find("bob")->Die(); });
    players.Run(0.2f);
    Throw("ann", WeaponId::GrenadeSmoke, {0, 0.3f, 0});
    players.Run(3);
    players.Spawn("bob", Team::Tr, {0, 0, 1});
    players.Run(0.2f);
    // The player has been spawned anew, so the camera has to be given to him again.
    players.As("bob", [&] { players.Find("bob")->SetMainCamera(Camera::Main()); });
    players.Run(0.1f);
    for (const char* name : {"ann", "bob"}) {
        players.As(name, [&] {
            const bool isInside = std::string(name) == "bob";
            const Ref<RawImage> smoke = Object::FindByName("SmokeEffectController")->Find<RawImage>();
            EXPECT_EQ(smoke->IsEnabled() && smoke->GetColour().a > 0.8f, isInside) << name;
            // The line passes through the cloud at height 1 and must hit the smoke's collider on
            // both clients, whether or not their player is inside.
            EXPECT_TRUE(Physics::CastLine({-9, 1, 0}, {9, 1, 0}, Layers::MaskOf(Layers::IgnoreMarkers)));
        });
    }
    // Also for who comes in much later. It ends for all at once.
    players.Run(5);
    // Cat joins more than 8 s after the throw. Her cloud must start at its true age, or it would
    // outlast ann's and fail the last check.
    Add("cat", Team::Tr, {0, 0, -1});
    const auto hasSmoke = [&](const char* name) {
        return players.As(name, [] { return bool(Object::FindByName("SmokeEffectController")); });
    };
    EXPECT_TRUE(hasSmoke("cat"));
    EXPECT_TRUE(players.room.Until([&] { return !hasSmoke("ann"); }));
    players.Run(0.3f);
    for (const char* name : {"bob", "cat"}) EXPECT_FALSE(hasSmoke(name)) << name;
}

}  // namespace
}  // namespace game
