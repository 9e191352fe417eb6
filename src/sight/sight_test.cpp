#include "sight/sight.h"

#include <gtest/gtest.h>

namespace game {
namespace {

Box Between(Vector3 low, Vector3 high) {
    return {(low + high) / 2, (high - low) / 2};
}

// Two houses of 6 by 4 metres stand side by side along x, 5 metres high, so many metres apart. Somebody is
// south of them, the thing north.
bool IsHidden(float gap, const Box& thing) {
    const auto house = [](float middle) {
        return SolidTree::Solid{{middle, 2.5f, 0}, {3, 2.5f, 2}, Quaternion()};
    };
    const Sight sight({house(-3 - gap / 2), house(3 + gap / 2)}, Between({-20, 0, -20}, {20, 1, 20}));
    const Box people = Between({-1, 0, -6}, {1, 3, -4});
    return Sight::IsHidden(thing, people, sight.Around(people), 6);
}

TEST(Sight, HidesOnlyWhatNobodySeesFromAnywhere) {
    const Box behind = Between({-2, 0, 4}, {2, 2, 5});
    EXPECT_TRUE(IsHidden(0, behind));
    // Through the slit.
    EXPECT_FALSE(IsHidden(0.1f, behind));
    // Over the roofs, from the upper border of where eyes are.
    EXPECT_TRUE(IsHidden(0, Between({-2, 0, 4}, {2, 5.5f, 5})));
    EXPECT_FALSE(IsHidden(0, Between({-2, 0, 4}, {2, 12, 5})));
    // Past the corner.
    EXPECT_FALSE(IsHidden(0, Between({5, 0, 4}, {14, 2, 5})));
    // On the wall that people stand before, and on the one behind.
    EXPECT_FALSE(IsHidden(0, Between({-1, 1, -2.05f}, {1, 2, -2})));
    EXPECT_TRUE(IsHidden(0, Between({-1, 1, 2}, {1, 2, 2.05f})));
}

// Whoever is within a wall sees out of it, whatever it hides from others.
TEST(Sight, WallsHideNothingFromWithin) {
    const Sight sight({{{0, 2.5f, 0}, {3, 2.5f, 2}, Quaternion()}}, Between({-20, 0, -20}, {20, 1, 20}));
    const Box people = Between({-1, 0, -1}, {1, 3, 1});
    EXPECT_FALSE(Sight::IsHidden(Between({-1, 0, 4}, {1, 2, 5}), people, sight.Around(people), 6));
}

}  // namespace
}  // namespace game
