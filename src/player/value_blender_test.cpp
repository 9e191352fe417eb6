/*
 * Checks the blender against two straight curves whose values can be worked out by hand, first
 * with curves passed in directly, then with curves looked up by id, where the messages of failed
 * lookups are counted too.
 */
#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "player/curve_registry.h"
#include "player/value_blender.h"

namespace game {
namespace {

const CurvedValue one{Curve::Linear({{0, 1}, {1, 1}}), 1, 1, 1};
const CurvedValue rising{Curve::Linear({{0, 0}, {1, 1}}), 10, 2, 2};

class ValueBlenderTest : public testing::Test {
protected:
    // The order matters: the client is entered before the log starts to capture, and left only
    // after the capture has ended.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(ValueBlenderTest, GoesOverToACurveWithoutAJump) {
    ValueBlender blender;
    EXPECT_EQ(blender.Evaluate(3), 0);
    blender.BlendToCurve(0.2f, one, 0, 10);
    EXPECT_EQ(blender.Evaluate(10), 0);
    EXPECT_NEAR(blender.Evaluate(10.1f), 0.5f, 1e-4f);
    EXPECT_NEAR(blender.Evaluate(10.2f), 1, 1e-4f);
    blender.BlendToCurve(0.5f, rising, 5, 20);
    EXPECT_EQ(blender.Evaluate(20), 5);
    // The blend was over at 20.5, so this is the plain curve: half of its 2 s, times 10.
    EXPECT_NEAR(blender.Evaluate(21), 5, 1e-4f);
    EXPECT_FALSE(blender.IsFinished(22));
    EXPECT_TRUE(blender.IsFinished(22.01f));
    EXPECT_EQ(blender.EndValue(), 10);
    EXPECT_NEAR(blender.restTime(), -0.01f, 1e-4f);
    EXPECT_EQ(blender.progress().target, 1);
    // A blend is never longer than its curve.
    blender.BlendToCurve(5, one, 0, 30);
    // The 5 s are cut to the curve's 1 s, so half of the blend is over here.
    EXPECT_NEAR(blender.Evaluate(30.5f), 0.5f, 1e-4f);
}

TEST_F(ValueBlenderTest, FollowsRegisteredCurves) {
    CurveRegistry::Register(one);
    CurveRegistry::Register(rising);
    CurveRegistry::Register({one.curve, 1, 1, 2});
    ValueBlender blender;
    blender.SetCurve(2, 1, 10);
    EXPECT_NEAR(blender.Evaluate(10.5f), 5, 1e-4f);
    // A blend goes on towards the next curve, counted from its start.
    blender.BlendToCurve(0.2f, rising, 5, 20);
    blender.SetCurve(1, 1, 21);
    // The blend still holds the 5 and the 0 where the rising curve began, and its part is 0 again:
    // 5 + (1 - 0) = 6.
    EXPECT_NEAR(blender.Evaluate(21), 6, 1e-4f);
    EXPECT_NEAR(blender.Evaluate(21.2f), 1, 1e-4f);
    EXPECT_EQ(log.Text(), "");

    CurveRegistry::Register({});
    EXPECT_EQ(log.Count("Curve Id can not be less than 0"), 1);
    blender.SetCurve(-1, 1, 30);
    EXPECT_EQ(log.Count("Curve Id -1 can not be less than 0"), 1);
    blender.SetCurve(9, 1, 30);
    EXPECT_EQ(log.Count("Curve Not Found. Id: 9"), 1);
    EXPECT_EQ(blender.Evaluate(31), 0);
}

}  // namespace
}  // namespace game
