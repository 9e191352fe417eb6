#include "core/records/float_compression.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/maths.h"

namespace game {

// Whole turns are taken off as integers, which keeps the fraction exact. 180 and -180 both stay.
static float WrapAngle(float degrees) {
    const float whole = std::trunc(degrees);
    const float angle = (degrees - whole) + float(ToInt(whole) % 360);
    if (angle > 180) return angle - 360;
    if (angle < -180) return angle + 360;
    return angle;
}

int8_t FloatCompression::UnitFloatToByte(float value) {
    return int8_t(RoundToInt(value * 100) % 110);
}
float FloatCompression::ByteToUnitFloat(int8_t value) {
    return float(value) / 100;
}

int8_t FloatCompression::Range5FloatToByte(float value) {
    return int8_t(ToInt(value * 100) % 510 / 5);
}
float FloatCompression::ByteToRange5Float(int8_t value) {
    return float(value * 5) / 100;
}

int8_t FloatCompression::AngleToByte(float degrees) {
    return UnitFloatToByte(WrapAngle(degrees) / 180);
}
float FloatCompression::ByteToAngle(int8_t value) {
    return ByteToUnitFloat(value) * 180;
}

int16_t FloatCompression::AngleToShort(float degrees) {
    return int16_t(ToInt(WrapAngle(degrees) * 100));
}
float FloatCompression::ShortToAngle(int16_t value) {
    return float(value) / 100;
}

int16_t FloatCompression::Range100FloatToShort(float value) {
    const float scaled = value < -100 ? -10000 : std::min(value, 100.0f) * 100;
    return int16_t(ToInt(scaled));
}
float FloatCompression::ShortToRange100Float(int16_t value) {
    return float(value) / 100;
}

}  // namespace game
