/*
 * Pins down ties, signs and the missing wrap of the angle functions with exact comparisons,
 * because clients have to agree on them.
 */
#include "player/angle_math.h"

#include <gtest/gtest.h>

namespace game {

TEST(AngleMathTest, DifferencesTakeOneTurnOffAndLeaveHalfATurnOut) {
    // The last case shows that no more than one turn is taken off: 720 against 0 leaves 360.
    const float cases[][3] = {{350, 10, -20}, {10, 350, 20}, {190, 10, 0}, {10, 190, 0}, {720, 0, 360}};
    for (const auto& [a, b, delta] : cases) EXPECT_EQ(AngleMath::AngleDelta(a, b), delta) << a << " " << b;
}

TEST(AngleMathTest, AnglesGoTheShorterWayWithoutWrapping) {
    EXPECT_EQ(AngleMath::LerpAngles({}, {350, 90, 0}, 0.5f), (Vector3{-5, 45, 0}));
    EXPECT_EQ(AngleMath::LerpAngles({}, {350, 90, 0}, 2), (Vector3{-10, 90, 0}));
    // From 190 to 10 is exactly half a turn, which is taken upward as +180, so that axis ends at
    // 370.
    EXPECT_EQ(AngleMath::LerpAngles({10, 190, 0}, {190, 10, 0}, 1), (Vector3{190, 370, 0}));
}

TEST(AngleMathTest, TurnsToTheLeftArePositive) {
    EXPECT_EQ(AngleMath::SignedAngle({1, 0, 0}, {0, 1, 0}, {0, 0, 1}), -90);
    EXPECT_EQ(AngleMath::SignedAngle({1, 0, 0}, {0, 1, 0}, {0, 0, -1}), 90);
    EXPECT_EQ(AngleMath::SignedAngle({1, 0, 0}, {-1, 0, 0}, Vector3::Up), -180);
    EXPECT_EQ(AngleMath::SignedAngle(Vector2{1, 0}, Vector2{0, 1}), 90);
    EXPECT_EQ(AngleMath::SignedAngle(Vector2{0, 1}, Vector2{1, 0}), -90);
}

}  // namespace game
