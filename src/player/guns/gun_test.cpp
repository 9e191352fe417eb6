// Guns in the hands of whole players.
#include <gtest/gtest.h>

#include "core/world/main_camera.h"
#include "engine/maths/random.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "player/aim/aim_controller.h"
#include "player/effects/effects_emitters.h"
#include "player/guns/gun_controller.h"
#include "player/hits/player_hit_controller.h"
#include "player/movement/movement_controller.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_map.h"

namespace game {
namespace {

class ShootingRange {
public:
    // With this gun in hand, ready to fire.
    void Add(const std::string& name, Team team, Vector3 place, float yaw = 0, WeaponId gun = WeaponId::AKR) {
        players.Add(name, team, place, yaw);
        players.As(name, [&] {
            Log::SetEnabled(false);
            EffectsEmitters::Init(MainCamera::Instance()->Find<Camera>());
            const Ref<PlayerController> player = players.Find(name);
            player->WeaponryController()->SetWeapon(gun, WeaponSetMode::SetAndTake);
            player->SetFPSView();
        });
        players.Run(1.5f);
    }
    void Look(const std::string& name, float pitch) {
        players.As(name, [&] { players.Find(name)->AimController()->SetRotation({pitch, 0, 0}); });
        players.Run(0.3f);
    }
    void Press(const std::string& name, bool PlayerInputs::* button) {
        players.inputs[name].*button = true;
        players.Run(0.016f);
        players.inputs[name].*button = false;
        players.Run(0.016f);
    }
    // What one client shows of a player's gun.
    template <class F>
    auto See(const std::string& client, const std::string& holder, F&& look) {
        return players.As(client, [&] {
            return look(dynamic_cast<const GunController&>(
                *players.Find(holder)->WeaponryController()->CurrentWeapon()));
        });
    }
    std::string Rounds(const std::string& name) {
        return See(name, name, [](const GunController& gun) {
            return std::to_string(gun.MagazineCapacity()) + "+" + std::to_string(gun.Capacity());
        });
    }
    AimingState Aiming(const std::string& name) {
        return See(name, name, [](const GunController& gun) { return gun.CurrentAimingMode(); });
    }
    int Health(const std::string& client, const std::string& name) {
        return players.As(client, [&] { return players.Find(name)->GetHealth(); });
    }

    TestPlayers players;
};

class GunTest : public testing::Test, protected ShootingRange {};

TEST_F(GunTest, AShotHurtsWhoeverIsLookedAt) {
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {0, 0, 8}, 180);
    // At the chest.
    Look("ann", 2);
    Press("ann", &PlayerInputs::Fire);
    players.Run(0.1f);
    players.As("bob", [&] {
        const MovementController& movement = *players.Find("bob")->MovementController();
        EXPECT_LT(movement.translationData.GetDelayFactor(movement.LocalTime()), 1);
    });
    players.Run(0.4f);
    const int lost = See("ann", "ann", [](const GunController& gun) {
        const DamageValues& values = gun.GunParameters()->Damage();
        const int damage = int(float(values.ChestAndArmsDamage()) * values.DistanceDamageMult()(0.08f));
        return damage - int((100 - gun.GunParameters()->ArmorPenetration()) * float(damage) / 100);
    });
    EXPECT_GT(lost, 10);
    EXPECT_EQ(Health("ann", "bob"), 100 - lost);
    EXPECT_EQ(Health("bob", "bob"), 100 - lost);

    players.inputs["ann"].Fire = true;
    players.Run(1);
    players.As("bob", [&] { EXPECT_FALSE(players.Find("bob")); });
}

TEST_F(GunTest, OthersSeeEachShotOnce) {
    Add("ann", Team::Ct, {0, 0, 0});
    Add("bob", Team::Tr, {5, 0, 0});
    players.inputs["ann"].Fire = true;
    players.Run(0.75f);
    players.inputs["ann"].Fire = false;
    players.Run(0.5f);
    EXPECT_EQ(Rounds("ann"), "22+90");
    See("bob", "ann", [](const GunController& gun) {
        EXPECT_EQ(gun.ShotId(), 8);
        EXPECT_EQ(gun.MagazineCapacity(), 22);
    });
}

TEST_F(GunTest, AShotThrowsOutItsCase) {
    Add("ann", Team::Ct, {0, 0, 0});
    const auto seen = [&] {
        return See("ann", "ann",
                   [](const GunController& gun) { return gun.WeaponMap()->Shells()->IsPlaying(); });
    };
    EXPECT_FALSE(seen());
    Press("ann", &PlayerInputs::Fire);
    EXPECT_TRUE(seen());
    players.Run(2);
    EXPECT_FALSE(seen());
}

TEST_F(GunTest, NobodyShootsInAnothersName) {
    Add("victim", Team::Tr, {0, 0, 0});
    Add("innocent", Team::Ct, {5, 0, 0});
    Add("liar", Team::Ct, {10, 0, 0});
    HitsMessage message;
    message.weaponId = WeaponId::AKR;
    message.hits.resize(1);
    message.hits[0].Damage = 10;
    message.hits[0].Bone = BoneId::LeftFoot;
    const auto report = [&](const std::string& shooter) {
        players.As("liar", [&] {
            players.Find("victim")->HitController()->Hit(message, players.Find(shooter)->Player(), 0, 0);
        });
        players.Run(0.2f);
        return Health("innocent", "victim");
    };
    EXPECT_EQ(report("innocent"), 100);
    EXPECT_EQ(report("victim"), 100);
    EXPECT_EQ(report("liar"), 90);
    // What explosions do is told by their victims.
    message.weaponId = WeaponId::GrenadeHE;
    EXPECT_EQ(report("liar"), 90);
    message.weaponId = WeaponId::AKR;
    message.direction.x = NAN;
    EXPECT_EQ(report("liar"), 90);
    message.direction.x = 0;
    message.hits.clear();
    EXPECT_EQ(report("liar"), 90);
}

// All hits of a burst on the run, in numbers.
std::string PlayBurst() {
    ShootingRange range;
    range.Add("ann", Team::Ct, {0, 0, 0}, 0, WeaponId::G22);
    range.Add("bob", Team::Tr, {0, 0, 6}, 180);
    std::string story;
    range.players.As("bob", [&] {
        range.players.Find("bob")->HitController()->OnHit.Add([&](const HitsMessage& hits) {
            for (const HitInfoMessage& hit : hits.hits)
                story += ToText(hit.Bone) + " " + std::to_string(hit.Damage) + " " +
                         std::to_string(hit.Point.y) + "\n";
        });
    });
    range.players.As("ann", [] { Random::Seed(1); });
    range.Look("ann", 4);
    range.players.inputs["ann"].Vertical = 0.2f;
    range.players.inputs["ann"].Fire = true;
    range.players.Run(1);
    return story;
}

TEST(GunRuns, TheSameInputsGiveTheSameHits) {
    const std::string story = PlayBurst();
    EXPECT_GE(std::ranges::count(story, '\n'), 3) << story;
    EXPECT_EQ(PlayBurst(), story);
}

TEST_F(GunTest, ShotsKeepTheirPaceWhateverTheFrames) {
    Add("ann", Team::Ct, {0, 0, 0});
    players.inputs["ann"].Fire = true;
    std::vector<float> times;
    for (int frame = 0; frame < 100; ++frame) {
        players.Run(0.016f);
        const float fired = See("ann", "ann", [](const GunController& gun) { return gun.TimeFired(); });
        if (times.empty() || fired != times.back()) times.push_back(fired);
    }
    ASSERT_EQ(times.size(), 16u);
    for (size_t i = 1; i < times.size(); ++i) EXPECT_NEAR(times[i] - times[0], float(i) * 0.1f, 0.001f);
}

TEST_F(GunTest, ReloadsAMagazine) {
    Add("ann", Team::Ct, {0, 0, 0});
    players.inputs["ann"].Fire = true;
    players.Run(3.2f);
    EXPECT_EQ(Rounds("ann"), "0+90");
    players.inputs["ann"].Fire = false;
    players.Run(3);
    EXPECT_EQ(Rounds("ann"), "30+60");
    Press("ann", &PlayerInputs::Fire);
    Press("ann", &PlayerInputs::Reload);
    players.Run(3);
    EXPECT_EQ(Rounds("ann"), "30+59");
}

TEST_F(GunTest, ReloadsRoundByRoundUntilItFires) {
    Add("ann", Team::Ct, {0, 0, 0}, 0, WeaponId::SM1014);
    players.inputs["ann"].Fire = true;
    players.Run(1.4f);
    players.inputs["ann"].Fire = false;
    EXPECT_EQ(Rounds("ann"), "2+35");
    players.Run(0.4f);
    Press("ann", &PlayerInputs::Reload);
    players.Run(1.2f);
    EXPECT_EQ(Rounds("ann"), "4+33");
    Press("ann", &PlayerInputs::Fire);
    players.Run(1);
    EXPECT_EQ(Rounds("ann"), "3+33");
}

TEST_F(GunTest, AScopeLeavesTheEyeForAShot) {
    Add("ann", Team::Ct, {0, 0, 0}, 0, WeaponId::AWM);
    EXPECT_EQ(Aiming("ann"), AimingState::NotAiming);
    Press("ann", &PlayerInputs::Aim);
    EXPECT_EQ(Aiming("ann"), AimingState::Aiming);
    Press("ann", &PlayerInputs::Fire);
    EXPECT_EQ(Aiming("ann"), AimingState::AimingReload);
    players.Run(1.6f);
    EXPECT_EQ(Aiming("ann"), AimingState::Aiming);
    Press("ann", &PlayerInputs::Aim);
    EXPECT_EQ(Aiming("ann"), AimingState::NotAiming);
}

}  // namespace
}  // namespace game
