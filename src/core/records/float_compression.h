#pragma once

#include <cstdint>

namespace game {

// Quantisation: floats of the state stream as one or two bytes. Nothing fails: a value outside its range
// wraps to a small one of the same sign, except where it says clamped. All clients must agree on every bit,
// wrapping included.
struct FloatCompression {
    // -1 to 1 in steps of 0.01, rounded.
    static int8_t UnitFloatToByte(float value);
    static float ByteToUnitFloat(int8_t value);

    // -5 to 5 in steps of 0.05, toward zero.
    static int8_t Range5FloatToByte(float value);
    static float ByteToRange5Float(int8_t value);

    // Any angle in degrees; it comes back as -180 to 180, in steps of 1.8 (rounded) or 0.01 (toward zero).
    static int8_t AngleToByte(float degrees);
    static float ByteToAngle(int8_t value);
    static int16_t AngleToShort(float degrees);
    static float ShortToAngle(int16_t value);

    // Clamped to -100 to 100, in steps of 0.01, toward zero.
    static int16_t Range100FloatToShort(float value);
    static float ShortToRange100Float(int16_t value);
};

}  // namespace game
