/*
 * Plays one script with uneven frames to check held and momentary actions, the total turn and the
 * end, then tries scripts that must be refused.
 */
#include "devtools/scripted_inputs.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"

namespace game {
namespace {

TEST(ScriptedInputs, StepsLastTheirSeconds) {
    ScriptedInputs script("jump+walk 0.2, slot=3, turn=90+look=-20 1");
    // Two frames of 0.125 cover the step of 0.2 seconds, so the third begins the next step.
    PlayerInputs inputs = script.Next(0.125f);
    EXPECT_TRUE(inputs.Jump);
    EXPECT_EQ(inputs.Vertical, 1);
    inputs = script.Next(0.125f);
    EXPECT_FALSE(inputs.Jump);
    EXPECT_EQ(inputs.Vertical, 1);
    inputs = script.Next(0.125f);
    EXPECT_EQ(inputs.Slot, 3);
    EXPECT_EQ(inputs.Vertical, 0);
    // The last frame reaches beyond the step, the turn doesn't.
    Vector2 turned;
    while (!script.IsOver()) turned += script.Next(0.3f).AimDelta;
    EXPECT_NEAR(turned.y, 90, 0.001f);
    EXPECT_NEAR(turned.x, -20, 0.001f);
    // A finished script gives default inputs, in which no slot is chosen.
    EXPECT_EQ(script.Next(1).Slot, -1);

    // The last one has a known action, but one that takes no number.
    for (const char* wrong : {"", "fly", "walk x", "turn=much", "walk=2"})
        EXPECT_THROW(ScriptedInputs{wrong}, FormatException) << wrong;
}

}  // namespace
}  // namespace game
