/*
 * Checks rotations, integer conversions and colour texts against worked values. Most rotations are
 * judged by where they send a vector, since a quaternion and its negative mean the same turn.
 * Euler angles are compared as numbers, so the triples used are ones that EulerAngles can return:
 * pitch within 90 degrees of level, each angle in [0, 360).
 */
#include "engine/maths/maths.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/maths/colour.h"
#include "engine/maths/quaternion.h"

namespace game {
namespace {

void ExpectNear(Vector3 actual, Vector3 expected) {
    EXPECT_LT(Vector3::Distance(actual, expected), 1e-3f)
        << actual.x << " " << actual.y << " " << actual.z << " is not " << expected.x << " " << expected.y
        << " " << expected.z;
}

TEST(QuaternionTest, TurnsTheWayTheWorldDoes) {
    ExpectNear(Quaternion::AngleAxis(-90, Vector3::Up) * Vector3::Forward, {-1, 0, 0});
    ExpectNear(Quaternion::Euler(90, 0, 0) * Vector3::Forward, {0, -1, 0});
    // Pitch comes first and lowers forward by sin 30 = 0.5; the yaw then swings the remaining cos
    // 30 to the right.
    ExpectNear(Quaternion::Euler(30, 90, 0) * Vector3::Forward, {std::cos(30 * DegreesToRadians), -0.5f, 0});
    // In the object's own frame on the right, in the parent's on the left.
    ExpectNear((Quaternion::Euler(0, 90, 0) * Quaternion::Euler(90, 0, 0)) * Vector3::Up, {1, 0, 0});
}

TEST(QuaternionTest, EulerAnglesReadBack) {
    for (Vector3 angles : {Vector3{10, 20, 30}, {350, 200, 0}, {80, 0, 359}, {0, 180, 90}}) {
        ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles);
    }
    // Straight down, the angles may differ but not the rotation.
    const Quaternion down = Quaternion::Euler(90, 40, 0);
    // Angle gives 0 below about 0.16 degrees, so passing means that the rotations agree to within
    // that.
    EXPECT_LT(Quaternion::Angle(Quaternion::Euler(down.EulerAngles()), down), 0.1f);
}

TEST(QuaternionTest, LooksAlongAnyDirection) {
    // Up and down run along the default hint and take the FromTo path; straight back has a
    // negative trace and takes a later branch of the matrix conversion.
    for (Vector3 direction : {Vector3{0, 0, 1},
                              {0, 0, -1},
                              {1, 0, 0},
                              {0, 1, 0},
                              {0, -1, 0},
                              {0.6f, -0.8f, 0},
                              {-0.1f, 0.2f, -0.9f}}) {
        ExpectNear(Quaternion::LookRotation(direction) * Vector3::Forward, direction.Normalized());
    }
    ExpectNear(Quaternion::LookRotation({1, 0, 0}) * Vector3::Up, Vector3::Up);
}

TEST(MathsTest, IntegersFromAnyFloat) {
    const float infinity = std::numeric_limits<float>::infinity();
    const int32_t low = std::numeric_limits<int32_t>::min(), high = std::numeric_limits<int32_t>::max();
    EXPECT_EQ(ToInt(-2.7f), -2);
    EXPECT_EQ(ToInt(1e20f), high);
    EXPECT_EQ(ToInt(-1e20f), low);
    EXPECT_EQ(ToInt(infinity), low);
    EXPECT_EQ(ToInt(-infinity), low);
    EXPECT_EQ(ToInt(std::nanf("")), 0);
    EXPECT_EQ(RoundToInt(12.5f), 12);
    EXPECT_EQ(RoundToInt(13.5f), 14);
    // Products are rounded to single precision before they are cut.
    volatile float k = 0.7f;
    // 0.7f is slightly under 0.7, so the exact product is just under 21 and would be cut to 20;
    // rounded to a float it is 21.
    EXPECT_EQ(ToInt(k * 30), 21);
}

TEST(ColourTest, TextsAndBytes) {
    Colour colour;
    ASSERT_TRUE(Colour::TryParse("#f80", colour));
    EXPECT_EQ(colour.ToHexRgb(), "FF8800");
    ASSERT_TRUE(Colour::TryParse("#01020304", colour));
    EXPECT_EQ(colour.ToHexRgba(), "01020304");
    for (const char* bad : {"", "#", "123456", "#12345", "#12345g"})
        EXPECT_FALSE(Colour::TryParse(bad, colour)) << bad;
    // Even the text that fails at its last digit must leave the colour alone.
    EXPECT_EQ(colour.ToHexRgba(), "01020304");
    EXPECT_EQ(Colour::ToByte(0.5f), 128);
    EXPECT_EQ(Colour::ToByte(3), 255);
}

}  // namespace
}  // namespace game
