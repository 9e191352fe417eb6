/*
 * Samples curves before, on, between and after their keys, and one without keys, which has to give
 * 0.
 */
#include "engine/maths/curve.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CurveTest, HoldsItsEndsAndGoesSmoothlyBetween) {
    const Curve ease{{{0, 0}, {2, 4}}};
    const Curve line = Curve::Linear(1, 10, 3, 20);
    struct Case {
        const Curve& curve;
        float time, value;
    };
    for (const Case& c : {Case{ease, -1, 0}, {ease, 0, 0}, {ease, 0.5f, 0.625f}, {ease, 1, 2}, {ease, 99, 4}, {line, 1.5f, 12.5f}, {Curve(), 1, 0}}) {
        EXPECT_FLOAT_EQ(c.curve(c.time), c.value) << c.time;
    }
}

}  // namespace
}  // namespace game
