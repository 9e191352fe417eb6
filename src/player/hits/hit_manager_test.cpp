#include "player/hits/hit_manager.h"

#include <gtest/gtest.h>

#include <limits>

#include "core/world/team.h"
#include "engine/base/error.h"
#include "inventory/inventory_test.h"
#include "matchdata/player_properties.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"

namespace game {
namespace {

class HitManagerTest : public InventoryTest {
protected:
    HitManagerTest() {
        Start();
        WeaponManager::Instance()->Init({WeaponAssetNames::LoadWeaponParameters(WeaponId::M4),
                                         WeaponAssetNames::LoadWeaponParameters(WeaponId::GrenadeHE)},
                                        0);
    }
    static RoomPlayer MakePlayer(int number, Team team, RoomTable properties = {}) {
        properties.Set("team", uint8_t(team));
        if (!properties.Has("health")) properties.Set("health", 100);
        return RoomPlayer::Detached(number, properties, false);
    }
    static HitsMessage MakeMessage(std::vector<HitInfoMessage> hits, WeaponId weapon = WeaponId::M4) {
        HitsMessage message;
        message.weaponId = weapon;
        message.hits = std::move(hits);
        return message;
    }
    static HitInfoMessage MakeHit(BoneId bone, int damage, float armorPenetration) {
        HitInfoMessage hit;
        hit.Bone = bone;
        hit.Damage = damage;
        hit.ArmorPenetration = armorPenetration;
        return hit;
    }
    // Whether it counted.
    bool Hit(const RoomPlayer& shooter, const RoomPlayer& victim, HitsMessage message, double time = 50) {
        bool counted = false;
        HitManager::Instance()->Hit(shooter, victim, time, std::move(message), [&](const HitEventArgs& hit) {
            counted = true;
            last = hit;
        });
        return counted;
    }

    CapturedLog log;
    HitEventArgs last;
};

struct WoundCase {
    const char* name;
    int armor;
    bool helmet;
    std::vector<std::tuple<BoneId, int, float>> hits;
    int healthLost;
    int armorAfter;
};

constexpr int most = std::numeric_limits<int>::max();
const float none = std::numeric_limits<float>::quiet_NaN();

const WoundCase woundCases[] = {
    {"armour is used up", 10, false, {{BoneId::Spine2, 40, 75}}, 30, 0},
    {"armour doesn't last", 5, false, {{BoneId::Spine2, 40, 75}}, 35, 0},
    {"what is held back is cut", 100, false, {{BoneId::Hip, 33, 70}}, 24, 91},
    {"head without a helmet", 100, false, {{BoneId::Head, 90, 50}}, 90, 100},
    {"head with a helmet", 100, true, {{BoneId::Neck, 90, 50}}, 45, 55},
    {"leg", 100, true, {{BoneId::LeftFoot, 30, 0}}, 30, 100},
    {"later hits meet what is left", 15, false, {{BoneId::Spine2, 20, 50}, {BoneId::Spine1, 20, 50}}, 25, 0},
    {"more than there is", 0, false, {{BoneId::Head, 250, 100}}, 250, 0},
    {"nothing", 50, false, {}, 0, 50},
    // From clients that send anything.
    {"a negative hit hurts", 0, false, {{BoneId::Head, -25, 100}}, 25, 0},
    {"no armour penetration that heals", 100, false, {{BoneId::Spine2, 1, -1e9f}}, 0, 99},
    {"no armour that grows", 50, false, {{BoneId::Spine2, 10, 1e9f}}, 10, 50},
    {"no number is no penetration", 100, false, {{BoneId::Spine2, 10, none}}, 0, 90},
    {"the smallest number", 0, false, {{BoneId::Head, std::numeric_limits<int>::min(), 100}}, most, 0},
    {"a sum beyond all numbers", 0, false, {{BoneId::Head, most, 100}, {BoneId::Head, most, 100}}, most, 0},
    {"an unknown bone", 100, false, {{BoneId(-7), 10, 50}}, 5, 95},
};

TEST_F(HitManagerTest, HitsTakeHealthAndArmour) {
    const RoomPlayer shooter = MakePlayer(1, Team::Ct);
    for (const WoundCase& test : woundCases) {
        const RoomPlayer victim =
            MakePlayer(2, Team::Tr, {{"armor", test.armor}, {"helmet", test.helmet}, {"health", 100}});
        std::vector<HitInfoMessage> hits;
        for (const auto& [bone, damage, penetration] : test.hits)
            hits.push_back(MakeHit(bone, damage, penetration));
        EXPECT_TRUE(Hit(shooter, victim, MakeMessage(hits))) << test.name;
        EXPECT_EQ(last.Damage, test.healthLost) << test.name;
        EXPECT_EQ(PlayerProperties::GetHealth(victim),
                  std::max(int64_t(-most), int64_t(100) - test.healthLost))
            << test.name;
        EXPECT_EQ(PlayerProperties::GetArmor(victim), test.armorAfter) << test.name;
        EXPECT_EQ(PlayerProperties::GetDeathTime(victim), test.healthLost >= 100 ? 50 : 0) << test.name;
    }
}

TEST_F(HitManagerTest, OnlySomeHitsCount) {
    const RoomTable dead{{"health", 0}};
    const RoomTable untouchable{{"untouchable", true}, {"spawn_time", 48.0}, {"untouchableDuration", 5.0}};
    const auto fires = [&](const RoomPlayer& shooter, const RoomPlayer& victim,
                           WeaponId weapon = WeaponId::M4) {
        return Hit(shooter, victim, MakeMessage({MakeHit(BoneId::Spine2, 10, 0)}, weapon));
    };
    const RoomPlayer ct = MakePlayer(1, Team::Ct);
    EXPECT_TRUE(fires(ct, MakePlayer(2, Team::Tr)));
    EXPECT_FALSE(fires(ct, MakePlayer(2, Team::Tr, dead)));
    EXPECT_FALSE(fires(ct, MakePlayer(2, Team::Tr, untouchable)));
    EXPECT_FALSE(fires(MakePlayer(1, Team::Ct, dead), MakePlayer(2, Team::Tr)));
    EXPECT_TRUE(fires(MakePlayer(1, Team::Ct, dead), MakePlayer(2, Team::Tr), WeaponId::GrenadeHE));
    EXPECT_FALSE(fires(ct, MakePlayer(2, Team::Ct)));
    EXPECT_FALSE(fires(MakePlayer(1, Team::None), MakePlayer(2, Team::None)));
    EXPECT_TRUE(fires(ct, ct));
    EXPECT_FALSE(fires(ct, MakePlayer(2, Team::Tr), WeaponId(5)));

    HitManager::Instance()->Init(true);
    EXPECT_TRUE(fires(ct, MakePlayer(2, Team::Ct)));
    EXPECT_THROW(HitManager::Instance()->Init(false), InvalidOperationException);
    EXPECT_TRUE(HitManager::Instance()->FriendlyFireOn());
}

class Follower : public Component, public IHitListener {
public:
    void OnHitEvent(const HitEventArgs& hit) override {
        story += std::to_string(hit.Damage) + (hit.IsHeadshot ? "head " : " ") +
                 (hit.IsPenetrated ? "through " : "");
    }
    void OnSuicideEvent(const RoomPlayer& player) override {
        story += "suicide" + std::to_string(player.Number());
    }
    std::string story;
};

TEST_F(HitManagerTest, ListenersHearOfWhatCounted) {
    const Ref<Follower> follower = Object::MakeWith<Follower>("Follower");
    HitManager::Instance()->AddListener(follower);
    HitManager::Instance()->AddListener(follower);
    const RoomPlayer victim = MakePlayer(2, Team::Tr);
    HitInfoMessage through = MakeHit(BoneId::LeftHand, 30, 0);
    through.Penetrated = true;
    Hit(MakePlayer(1, Team::Ct), victim, MakeMessage({through, MakeHit(BoneId::Neck, 50, 0)}));
    Hit(MakePlayer(3, Team::Tr), victim, MakeMessage({through}));
    HitManager::Instance()->Suicide(victim);
    EXPECT_EQ(follower->story, "80head through suicide2");
    EXPECT_TRUE(PlayerProperties::IsDead(victim));
}

}  // namespace
}  // namespace game
