#include <gtest/gtest.h>

#include <algorithm>

#include "core/world/main_camera.h"
#include "engine/render/camera.h"
#include "engine/sound/heard_sounds.h"
#include "player/biped_map.h"
#include "player/guns/gun_controller.h"
#include "player/guns/gun_sound_controller.h"
#include "player/hits/player_hit_controller.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

// Ann is looked at through her own eyes; Bob, an enemy, stands beside her camera.
class PlayerSoundsTest : public testing::Test {
protected:
    PlayerSoundsTest() {
        players.Add("ann", Team::Ct, {0, 0, 0});
        players.Add("bob", Team::Tr, {5, 0, 0});
        players.As("ann", [&] {
            players.Find("ann")->SetFPSView();
            players.Find("ann")->SetMainCamera(Camera::Main());
            atAnn = std::make_unique<HeardSounds>();
        });
        players.As("bob", [&] { atBob = std::make_unique<HeardSounds>(); });
        players.Run(0.5f);
        TakeBoth();
    }
    ~PlayerSoundsTest() override {
        players.As("ann", [&] { atAnn = nullptr; });
        players.As("bob", [&] { atBob = nullptr; });
    }

    std::string TakeBoth() { return atAnn->Take() + "| " + atBob->Take(); }
    static int Count(const std::string& all, const std::string& part) {
        int count = 0;
        for (size_t at = all.find(part); at != std::string::npos; at = all.find(part, at + 1)) ++count;
        return count;
    }

    // How far the lower one of Ann's feet is in front of her.
    float LowFootAhead() {
        const Ref<PlayerController> ann = players.Find("ann");
        const auto foot = [&](BoneId id) {
            return ann->CharacterBiped()->GetBone(id)->Position() - ann->Transform().Position();
        };
        const Vector3 left = foot(BoneId::LeftFoot), right = foot(BoneId::RightFoot);
        return left.y < right.y ? left.z : right.z;
    }

    TestPlayers players;
    std::unique_ptr<HeardSounds> atAnn;
    std::unique_ptr<HeardSounds> atBob;
};

TEST_F(PlayerSoundsTest, StepsAreHeardByTheWalkerAndByThoseWhoAreNear) {
    players.inputs["ann"].Vertical = 1;
    std::string others;
    for (int frame = 0; frame < 180; ++frame) {
        players.room.Frame();
        const std::string now = atBob->Take();
        others += now;
        // Each is heard as a foot comes down in front of her.
        if (frame > 60 && Count(now, "Footstep")) players.As("bob", [&] { EXPECT_GT(LowFootAhead(), 0.2f); });
    }
    const std::string own = atAnn->Take();
    // Two to four steps in a second.
    EXPECT_GE(Count(own, "FpsCtFootstep; "), 6) << own;
    EXPECT_LE(Count(own, "FpsCtFootstep; "), 12);
    EXPECT_NEAR(Count(others, "TpsFootstep team_enemy=1 @0,0,"), Count(own, "FpsCtFootstep; "), 2) << others;
    // More than 30 m away from Bob's camera, which stands at -10.
    players.Run(3);
    atBob->Take();
    players.Run(1);
    EXPECT_EQ(atBob->Take(), "");
    EXPECT_NE(atAnn->Take(), "");

    players.inputs["ann"].Vertical = 0;
    players.inputs["ann"].Jump = true;
    players.Run(1.5f);
    EXPECT_GE(Count(atAnn->Take(), "FpsCtJump; FpsCtLand; "), 1);
}

TEST_F(PlayerSoundsTest, GunsAreHeardWhereTheirHolderStands) {
    const auto take = [&](WeaponId weapon) {
        players.As("ann", [&] {
            players.Find("ann")->WeaponryController()->SetWeapon(WeaponManager::Instance()->GetLocal(weapon),
                                                                 WeaponSetMode::SetAndTake);
        });
        players.Run(1.5f);
    };
    take(WeaponId::AKR);
    EXPECT_EQ(TakeBoth(), "FpsDeployGun; | TpsDeployGun @0,0,0; ");
    players.inputs["ann"].Fire = true;
    players.Run(0.05f);
    players.inputs["ann"].Fire = false;
    players.Run(0.5f);
    const std::string own = atAnn->Take(), others = atBob->Take();
    EXPECT_EQ(Count(own, "FpsShot; "), 1) << own;
    EXPECT_EQ(Count(others, "TpsShot team_enemy=1 @0,0,0; "), 1) << others;

    // The last rounds.
    players.As("ann", [&] {
        const Ref<WeaponController> gun = players.Find("ann")->WeaponryController()->CurrentWeapon();
        dynamic_cast<GunController&>(*gun).SetCapacity(0);
    });
    players.inputs["ann"].Fire = true;
    players.Run(5);
    const std::string burst = atAnn->Take();
    EXPECT_GT(Count(burst, "FpsShot critical_ammo=1; "), 0) << burst;

    // Sights are heard until they are put down.
    players.As("ann", [&] {
        const Ref<WeaponController> gun = WeaponManager::Instance()->GetLocal(WeaponId::AWM);
        players.Find("ann")->WeaponryController()->SetWeapon(gun, WeaponSetMode::SetAndTake);
        GunSoundController& sounds = *gun->Find<GunSoundController>();
        atAnn->Take();
        sounds.PlayScopeMode();
        sounds.PlayScopeMode();
        EXPECT_EQ(atAnn->Take(), "FpsScope; ");
        sounds.StopScopeMode();
        sounds.StopScopeMode();
        EXPECT_EQ(atAnn->Take(), "");
        sounds.PlayScopeMode();
        // Seen from outside, the sound begins anew from where she stands.
        players.Find("ann")->SetTPSView();
        sounds.PlayScopeMode();
        EXPECT_EQ(atAnn->Take(), "FpsScope scope_stop=1; TpsScope @0,0,0; ");
    });
}

// A gun whose holder is behind a wall isn't where they are.
TEST_F(PlayerSoundsTest, GunsOutOfSightAreHeardFromTheirHoldersPlace) {
    players.As("bob", [&] { MainCamera::Instance()->Transform().SetPosition({80, 2, 0}); });
    const auto shots = [&](float x) {
        players.As("ann", [&] { players.Find("ann")->Transform().SetPosition({x, 0, 0}); });
        players.Run(0.5f);
        players.As("bob", [&] { players.Find("ann")->OnOcclusionBecameInvisible(); });
        atBob->Take();
        players.inputs["ann"].Fire = true;
        players.Run(0.3f);
        players.inputs["ann"].Fire = false;
        players.Run(0.3f);
        return Count(atBob->Take(), "TpsShot");
    };
    players.As("ann", [&] {
        players.Find("ann")->WeaponryController()->SetWeapon(
            WeaponManager::Instance()->GetLocal(WeaponId::AKR), WeaponSetMode::SetAndTake);
    });
    players.Run(1.5f);
    EXPECT_GT(shots(70), 0);
    EXPECT_EQ(shots(10), 0);
}

TEST_F(PlayerSoundsTest, HitsAreHeardAtBothEnds) {
    players.As("bob", [&] { players.Find("bob")->SetFPSView(); });
    const auto hit = [&](WeaponId weapon, BoneId bone, int damage) {
        players.As("ann", [&] {
            HitsMessage message;
            message.direction = Vector3::Forward;
            message.weaponId = weapon;
            HitInfoMessage& info = message.hits.emplace_back();
            info.Point = {5, 1, 0};
            info.Damage = damage;
            info.ArmorPenetration = 100;
            info.Bone = bone;
            players.Find("bob")->HitController()->Hit(message, players.Find("ann")->HitController());
        });
        players.Run(0.3f);
        return TakeBoth();
    };
    EXPECT_EQ(hit(WeaponId::AKR, BoneId::Hip, 10), "TpsBulletBody @5,1,0; | FpsBulletBody damage=10; ");
    EXPECT_EQ(hit(WeaponId::AKR, BoneId::Head, 10),
              "TpsBulletHead helmet=1 @5,1,0; | FpsBulletHead helmet=1 damage=10; ");
    EXPECT_EQ(hit(WeaponId::GrenadeHE, BoneId::Hip, 10), "| ");
    // Ann feels her own blade. A camera that is near hears the last breath: only Bob's is.
    const std::string last = hit(WeaponId::Knife, BoneId::Hip, 200);
    EXPECT_EQ(Count(last, "FpsKnifeBody damage=200; "), 2) << last;
    EXPECT_EQ(Count(last, "Death @5,1,0; "), 1) << last;
}

}  // namespace
}  // namespace game
