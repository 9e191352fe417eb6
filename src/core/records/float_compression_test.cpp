#include "core/records/float_compression.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace game {
namespace {

constexpr float infinity = std::numeric_limits<float>::infinity();
constexpr float nan = std::numeric_limits<float>::quiet_NaN();

struct Case {
    float value;
    int sent;
    float read;
};

template <class Wire>
void Check(const char* name, Wire (*write)(float), float (*read)(Wire), std::initializer_list<Case> cases) {
    for (const Case& c : cases) {
        // Not known while compiling, so that the machine does the arithmetic.
        volatile float value = c.value;
        EXPECT_EQ(int(write(value)), c.sent) << name << " " << c.value;
        EXPECT_FLOAT_EQ(read(Wire(c.sent)), c.read) << name << " " << c.value;
    }
}

TEST(FloatCompression, AgreesWithThePeers) {
    Check<int8_t>("unit", FloatCompression::UnitFloatToByte, FloatCompression::ByteToUnitFloat,
                  {{0.231f, 23, 0.23f},
                   {-0.013f, -1, -0.01f},
                   {1, 100, 1},
                   {-1, -100, -1},
                   {0.015f, 2, 0.02f},
                   {0.025f, 2, 0.02f},
                   {1.095f, 0, 0},
                   {1.1f, 0, 0},
                   {1.2f, 10, 0.1f},
                   {-1.2f, -10, -0.1f},
                   {2, 90, 0.9f},
                   {nan, 0, 0},
                   {infinity, -68, -0.68f},
                   {-infinity, -68, -0.68f}});
    Check<int8_t>("range 5", FloatCompression::Range5FloatToByte, FloatCompression::ByteToRange5Float,
                  {{4.43f, 88, 4.4f},
                   {-1.053f, -21, -1.05f},
                   {0.049f, 0, 0},
                   {-0.049f, 0, 0},
                   {5, 100, 5},
                   {5.09f, 101, 5.05f},
                   {5.1f, 0, 0},
                   {5.2f, 2, 0.1f},
                   {-5.2f, -2, -0.1f},
                   {infinity, -25, -1.25f},
                   {-infinity, -25, -1.25f}});
    Check<int8_t>("angle byte", FloatCompression::AngleToByte, FloatCompression::ByteToAngle,
                  {{17.343f, 10, 18},
                   {183.343f, -98, -176.4f},
                   {-366.343f, -4, -7.2f},
                   {180, 100, 180},
                   {540, 100, 180},
                   {-180, -100, -180},
                   {-540, -100, -180},
                   {179.1f, 100, 180},
                   {0.9f, 0, 0},
                   {0.91f, 1, 1.8f},
                   {359.9f, 0, 0},
                   {infinity, 0, 0},
                   {nan, 0, 0}});
    Check<int16_t>("angle short", FloatCompression::AngleToShort, FloatCompression::ShortToAngle,
                   {{17.343f, 1734, 17.34f},
                    {-182.023f, 17797, 177.97f},
                    {740.243f, 2024, 20.24f},
                    {-722.023f, -202, -2.02f},
                    {180, 18000, 180},
                    {359.999f, 0, 0},
                    {-infinity, 0, 0},
                    {nan, 0, 0}});
    Check<int16_t>("range 100", FloatCompression::Range100FloatToShort,
                   FloatCompression::ShortToRange100Float,
                   {{12.345f, 1234, 12.34f},
                    {150, 10000, 100},
                    {-150, -10000, -100},
                    {-100, -10000, -100},
                    {-99.999f, -9999, -99.99f},
                    {infinity, 10000, 100},
                    {-infinity, -10000, -100},
                    {nan, 0, 0}});
}

}  // namespace
}  // namespace game
