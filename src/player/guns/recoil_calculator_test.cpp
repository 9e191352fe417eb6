/*
 * Fires a made-up gun at chosen times and compares its recoil with values worked out by hand.
 * MakeGun gives it straight-line curves, so pitch, yaw and spread grow in proportion to progress,
 * and the tests vary just the approach limit and the times. The clock starts at 10 because an
 * unused calculator has its last shot at 0: by then everything has fallen back, and the first shot
 * goes straight.
 */
#include "player/guns/recoil_calculator.h"

#include <gtest/gtest.h>

#include "engine/assets/json_record.h"
#include "engine/base/client.h"

namespace game {
namespace {

class Recoil : public testing::Test {
protected:
    // Has to stand before scope, which is built from it and must be destroyed first.
    Client client;
    Client::Scope scope{client};
};

// Each shot leads 0.1 further along a pattern of 10 degrees up and 4 to the left, within 0.1 s. Then all of
// it falls back within 0.4 s.
Ref<GunParameters> MakeGun(float maxApproachSpeed) {
    const Ref<GunParameters> gun = MakeRef<GunParameters>();
    const std::string text = R"({"_recoilParameters": {
        "verticalRange": 10, "horizontalRange": 4, "maxFallbackDuration": 0.4,
        "recoilAccelStep": 0.1, "recoilAccelDuration": 0.1, "recoilAccelerationCurve": [[0, 0], [1, 1]],
        "xAxisDeviation": [[0, 0], [1, 1]], "yAxisDeviation": [[0, 0], [1, -1]],
        "fallbackDurationCurve": [[0, 1]], "progressFallbackCurve": [[0, 1], [1, 0]],
        "relativeDispertionCurve": [[0, 0], [1, 5]], "maxApproachSpeed": )" +
                             std::to_string(maxApproachSpeed) + "}}";
    // The reader hands back the bare pointer it was given, so the cast must name the very type of
    // gun.
    ReadJsonRecord(text, gun.Get(), [](void* of, FieldVisitor& visit) {
        static_cast<GunParameters*>(of)->VisitFields(visit);
    });
    return gun;
}

TEST_F(Recoil, FirstShotGoesStraightAndTheRestFollowThePattern) {
    RecoilCalculator recoil(MakeGun(2));
    const RecoilState first = recoil.RegisterShot(10);
    EXPECT_EQ(first.XDeviation, 0);
    EXPECT_EQ(first.YDeviation, 0);
    EXPECT_EQ(first.AngleDispertion, 0);

    EXPECT_NEAR(recoil.Evaluate(10.05f).XDeviation, 0.5f, 1e-4f);
    for (int shot = 1; shot < 6; ++shot) {
        const RecoilState state = recoil.RegisterShot(10 + float(shot) * 0.1f);
        EXPECT_NEAR(state.XDeviation, float(shot), 0.01f) << shot;
        EXPECT_NEAR(state.YDeviation, -0.4f * float(shot), 0.01f) << shot;
        EXPECT_NEAR(state.AngleDispertion, 0.5f * float(shot), 0.01f) << shot;
    }
}

TEST_F(Recoil, FallsBackBetweenShots) {
    RecoilCalculator recoil(MakeGun(2));
    recoil.RegisterShot(10);
    // 0.2 s into a fallback of 0.4 s, half of the 1 degree and half of the 0.1 progress are left.
    EXPECT_NEAR(recoil.Evaluate(10.3f).XDeviation, 0.5f, 1e-3f);
    EXPECT_NEAR(recoil.Progress(), 0.05f, 1e-4f);
    EXPECT_EQ(recoil.Evaluate(10.6f).XDeviation, 0);
    // Looking changes nothing.
    EXPECT_NEAR(recoil.Evaluate(10.1f).XDeviation, 1, 1e-3f);
}

// The pattern asks for about 1.08 degrees, but the limit lets the first shot lead just 0.5 along
// the way.
TEST_F(Recoil, ASlowGunLagsBehindItsPattern) {
    RecoilCalculator recoil(MakeGun(0.5f));
    recoil.RegisterShot(10);
    const RecoilState state = recoil.RegisterShot(10.1f);
    EXPECT_NEAR(Vector2(state.XDeviation, state.YDeviation).Length(), 0.5f, 1e-3f);
}

TEST_F(Recoil, OtherClientsSeeTheSame) {
    const Ref<GunParameters> gun = MakeGun(2);
    RecoilCalculator own(gun), other(gun);
    // At 0.12 s apart, each later shot begins in the fallback of the one before. The last is at
    // 10.48, so the times below look at both its acceleration and its fallback.
    for (int shot = 0; shot < 5; ++shot) own.RegisterShot(10 + float(shot) * 0.12f);
    other.ApplyMessage(own.CreateMessage());
    for (const float time : {10.5f, 10.6f, 10.8f})
        EXPECT_EQ(other.Evaluate(time).XDeviation, own.Evaluate(time).XDeviation) << time;
}

}  // namespace
}  // namespace game
