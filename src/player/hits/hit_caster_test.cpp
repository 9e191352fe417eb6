/*
 * Shoots along z at walls and players placed at known distances, and compares each cast with a
 * line of text that tells its marks, victims, end and remaining power. AddWall and AddPlayer build
 * the scene, and Cast fires and writes the line. After each shot Cast also checks that all
 * players' colliders are back at rest, so tests that go through it cover that as well. The
 * expected numbers follow from a power of 100, a head damage of 101 and a cost of 15 for each
 * body, unless a test says otherwise.
 */
#include "player/hits/hit_caster.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/player_hitbox.h"
#include "player/hits/surface_mark_trigger.h"
#include "player/hits/test_target.h"

namespace game {
namespace {

class HitCasterTest : public testing::Test {
protected:
    HitCasterTest() {
        ReadFields(values, R"({"_headDamage": 101, "_chestAndArmsDamage": 40, "_legsDamage": 27})");
    }

    // Across the way, from one place on it to another.
    static Ref<Object> AddWall(const std::string& tag, float from, float to) {
        const Ref<Object> wall = Object::Make(tag);
        wall->SetTag("SurfaceType/" + tag);
        wall->SetLayer(Layers::Bullet);
        wall->SetPosition({0, 1.5f, (from + to) / 2});
        // From the ground to a height of 3, so that shots at all heights used here meet it.
        wall->Add<BoxCollider>()->SetSize({4, 3, to - from});
        return wall;
    }
    void AddPlayer(float place) { players.push_back(MakeTarget({0, 0, place})); }

    // Along z, at the height of the heads: "Wood 5 Wood 5.1 | player 1 Head 50 through | end 5.1 power 20".
    std::string Cast(float power = 100, float range = 300, Vector3 direction = Vector3::Forward,
                     float height = 1.7f) {
        const DamageCalculator damage(power, 50, 10, values);
        const HitCastResult result = HitCaster::CastHits({0, height, 0}, direction, range, damage);
        std::string text;
        for (const SurfaceHitMessage& mark : result.SurfaceHits)
            text += ToText(mark.surfaceType) + " " + Number(mark.point.z) + " ";
        for (const PlayerHits& victim : result.PlayerHits) {
            // Victims are numbered from 1 in the order in which the test added them, not in the
            // order of hits.
            const auto at = std::ranges::find(players, victim.player);
            text += "| player " + std::to_string(at - players.begin() + 1) + " ";
            for (const HitInfoMessage& hit : victim.hits) {
                text += ToText(hit.Bone) + " " + std::to_string(hit.Damage) +
                        (hit.Penetrated ? " through " : " ");
                impulse = hit.Impulse;
            }
        }
        for (const Ref<PlayerHitController>& player : players) {
            EXPECT_TRUE(player->Trigger()->IsEnabled());
            // At rest a player's trigger is the one collider that is on; a bone left open would
            // fail here.
            for (const Ref<Collider>& bone : player->GetObject().FindAllInChildren<Collider>())
                EXPECT_EQ(bone->IsEnabled(), &*bone == &*player->Trigger());
        }
        return text + "| end " + Number(result.End.z) + " power " + Number(result.Power);
    }
    static std::string Number(float value) {
        char text[40];
        // Rounding to centimetres hides the tiny errors of the ray casts, and %g drops zeros at
        // the end: 5.1, not 5.10.
        snprintf(text, sizeof text, "%g", std::round(value * 100) / 100);
        return text;
    }

    Client client;
    Client::Scope scope{client};
    DamageValues values;
    std::vector<Ref<PlayerHitController>> players;
    // Of the last hit.
    float impulse = 0;
};

// 10 cm of wood take 50 of the 100, so the first head gets 101 * 0.5, cut to 50. That body takes
// 15, and the second head gets 101 * 0.35, cut to 35. Another 15 leave a power of 20.
TEST_F(HitCasterTest, ThroughABoardAndTwoPlayers) {
    EXPECT_EQ(Cast(), "| end 300 power 100");
    AddWall("Wood", 5, 5.1f);
    AddPlayer(10);
    AddPlayer(12);
    EXPECT_EQ(Cast(),
              "Wood 5 Wood 5.1 | player 1 Head 50 through | player 2 Head 35 through | end 5.1 power 20");
    // Has to stand before the next Cast, which overwrites it: 10 * 0.35.
    EXPECT_NEAR(impulse, 3.5f, 0.001f);
    EXPECT_EQ(Cast(100, 300, {0, 0, 2}), Cast());
    // The range ends before the second player, who therefore takes no power.
    EXPECT_EQ(Cast(100, 11), "Wood 5 Wood 5.1 | player 1 Head 50 through | end 5.1 power 35");
}

TEST_F(HitCasterTest, BonesAreHitNotTheAirAroundThem) {
    AddPlayer(10);
    AddPlayer(12);
    EXPECT_EQ(Cast(), "| player 1 Head 101 | player 2 Head 85 through | end 300 power 70");
    EXPECT_EQ(Cast(100, 300, Vector3::Forward, 1.3f),
              "| player 1 Spine2 40 | player 2 Spine2 34 through | end 300 power 70");
    // This height passes through both triggers but between the bones, which costs no power.
    EXPECT_EQ(Cast(100, 300, Vector3::Forward, 1.5f), "| end 300 power 100");
    // Without power the first body still takes full damage, but nobody behind it is hit.
    EXPECT_EQ(Cast(0), "| player 1 Head 101 | end 300 power 0");
}

// The ray begins inside the first player's trigger and so doesn't report it. No shooter is named
// here, so nobody near is opened either. The power of 85 shows that just the second body was paid
// for.
TEST_F(HitCasterTest, NobodyHitsThemselves) {
    AddPlayer(0.3f);
    AddPlayer(4);
    EXPECT_EQ(Cast(), "| player 2 Head 101 | end 300 power 85");
}

struct WallCase {
    const char* type;
    float thickness;
    const char* expected;
};

// Each wall is 5 m away with a player behind it, so the head damage shows the share left by the
// wall: glass takes 5, and 101 * 0.95 is cut to 95. Unknown surfaces cost power but leave no
// marks, so the end stays at the full range.
TEST_F(HitCasterTest, SurfacesTakeTheirShare) {
    const WallCase cases[] = {
        {"Glass", 0.05f, "Glass 5 | player 1 Head 95 through | end 5 power 80"},
        {"Cardboard", 0.5f, "Cardboard 5 | player 1 Head 97 through | end 5 power 82"},
        {"MetalGrate", 0.05f, "MetalGrate 5 | player 1 Head 95 through | end 5 power 80"},
        {"ThinMetal", 0.5f, "ThinMetal 5 ThinMetal 5.5 | player 1 Head 80 through | end 5.5 power 65"},
        {"ThinWood", 0.5f, "ThinWood 5 ThinWood 5.5 | player 1 Head 85 through | end 5.5 power 70"},
        {"Metal", 0.005f, "Metal 5 Metal 5.01 | player 1 Head 50 through | end 5.01 power 35"},
        {"SolidMetal", 0.1f, "SolidMetal 5 | end 5 power 0"},
        {"Concrete", 0.2f, "Concrete 5 | end 5 power 0"},
        {"Ground", 0.1f, "Ground 5 Ground 5.1 | player 1 Head 90 through | end 5.1 power 75"},
        {"Unknown", 0.1f, "| player 1 Head 90 through | end 300 power 75"},
        {"untagged", 0.1f, "| player 1 Head 90 through | end 300 power 75"},
    };
    AddPlayer(10);
    const CapturedLog log;
    for (const WallCase& test : cases) {
        const Ref<Object> wall = AddWall(test.type, 5, 5 + test.thickness);
        EXPECT_EQ(Cast(), test.expected) << test.type;
        // The next wall goes to the same place and must not find this one still there.
        Object::DestroyNow(wall);
    }
    EXPECT_GT(log.Count("Unsupported SurfaceType SurfaceType/untagged"), 0);
}

// The ray begins inside both triggers. Naming the shooter opens the other player's bones from the
// start, which Cast can't show because it names none.
TEST_F(HitCasterTest, WhoeverStandsWithinReachOfTheShooterIsHit) {
    AddPlayer(0);
    AddPlayer(0.4f);
    const DamageCalculator damage(100, 50, 10, values);
    const HitCastResult result = HitCaster::CastHits({0, 1.7f, 0}, Vector3::Forward, 300, damage, players[0]);
    ASSERT_EQ(result.PlayerHits.size(), 1u);
    EXPECT_EQ(result.PlayerHits[0].player, players[1]);
    for (const Ref<PlayerHitController>& player : players) EXPECT_TRUE(player->Trigger()->IsEnabled());
}

TEST_F(HitCasterTest, TheFarSideMayBeHidden) {
    // Out of range: it counts as 1 cm.
    const Ref<Object> wall = AddWall("Wood", 5, 6);
    // The range ends inside the wood, so the ray back begins in it and finds no far side. One
    // centimetre of wood costs 5.
    EXPECT_EQ(Cast(100, 5.5f), "Wood 5 | end 5 power 95");
    // Inside of something else, whose far side is met first.
    AddWall("Brick", 5.9f, 6.1f);
    // The ray forward stops at the brick at 5.9, still within the wood, so the wood again costs 5
    // and gets no second mark. The 20 cm of brick cost 200000, more than even this power.
    EXPECT_EQ(Cast(10000), "Wood 5 Brick 5.9 | end 5.9 power 0");
}

// The shot stops at 8, so the player at 10 is spared. The trigger adds no mark and takes no power:
// the end stays at 300, and 85 is what the first player left.
TEST_F(HitCasterTest, AMarkTriggerEndsTheShot) {
    AddPlayer(5);
    const Ref<Object> target = AddWall("SurfaceMarkTrigger", 8, 8.1f);
    AddPlayer(10);
    std::string told;
    target->Add<SurfaceMarkTrigger>()->OnHitEvent = [&](const RayHit& hit, float distance,
                                                        const DamageCalculator& damage) {
        told += Number(hit.point.z) + " " + Number(distance) + " " +
                std::to_string(damage.GetChestAndArmsDamage(distance));
    };
    EXPECT_EQ(Cast(), "| player 1 Head 101 | end 300 power 85");
    // The chest damage is the full 40, although the bullet has already lost power in a body.
    EXPECT_EQ(told, "8 8 40");
}

// Halfway along the curve the multiplier is 0.95, and 27 * 0.95 = 25.65 would be 26 if it were
// rounded.
TEST_F(HitCasterTest, DamageFollowsDistanceAndIsCut) {
    AddPlayer(50);
    ReadFields(values, R"({"_distanceDamageMult": [[0, 1], [1, 0.9]]})");
    EXPECT_EQ(Cast(100, 300, Vector3::Forward, 0.05f), "| player 1 LeftFoot 25 | end 300 power 85");
}

// The target faces along z, so a stab in that direction comes from behind. Hitbox 1 belongs to the
// torso and hitbox 0 is the head, which gets no extra damage from the back. A stab from the side
// and one without a direction both count as from the front.
TEST_F(HitCasterTest, AKnifeIsWorseInTheBack) {
    AddPlayer(1);
    const KnifeHitResolver knife(1, 0, 0, values, 180);
    const auto stab = [&](int bone, Vector3 direction) {
        const auto hitboxes = players[0]->GetObject().FindAllInChildren<PlayerHitbox>();
        return knife.GetDamage(*hitboxes[bone], direction, 1);
    };
    EXPECT_EQ(stab(1, {0, 0, 1}), 180);
    EXPECT_EQ(stab(1, {0, 0, -1}), 40);
    EXPECT_EQ(stab(1, {1, 0, 0}), 40);
    EXPECT_EQ(stab(1, {}), 40);
    EXPECT_EQ(stab(0, {0, 0, 1}), 101);
}

}  // namespace
}  // namespace game
