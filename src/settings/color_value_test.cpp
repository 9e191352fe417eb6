#include "settings/color_value.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"

namespace game {
namespace {

TEST(ColorValue, GoesFromOneModelToTheOthersAndBack) {
    struct Case {
        Colour rgb;
        HsvColor hsv;
        HslColor hsl;
    };
    for (const Case& each : {
             Case{{1, 0, 0, 1}, {0, 1, 1, 1}, {0, 1, 0.5f, 1}},
             Case{{1, 1, 0, 1}, {60, 1, 1, 1}, {60, 1, 0.5f, 1}},
             Case{{0, 1, 0, 0.5f}, {120, 1, 1, 0.5f}, {120, 1, 0.5f, 0.5f}},
             Case{{0, 1, 1, 1}, {180, 1, 1, 1}, {180, 1, 0.5f, 1}},
             Case{{0, 0, 1, 1}, {240, 1, 1, 1}, {240, 1, 0.5f, 1}},
             Case{{1, 0, 1, 1}, {300, 1, 1, 1}, {300, 1, 0.5f, 1}},
             Case{{1, 0.5f, 0, 1}, {30, 1, 1, 1}, {30, 1, 0.5f, 1}},
             Case{{0.5f, 0.5f, 0.5f, 0.2f}, {0, 0, 0.5f, 0.2f}, {0, 0, 0.5f, 0.2f}},
             Case{{1, 1, 1, 1}, {0, 0, 1, 1}, {0, 0, 1, 1}},
             Case{{0, 0, 0, 1}, {0, 0, 0, 1}, {0, 0, 0, 1}},
         }) {
        EXPECT_EQ(ColorValue::HsvToRgb(each.hsv), each.rgb) << each.rgb.ToHexRgb();
        EXPECT_EQ(ColorValue::RgbToHsv(each.rgb), each.hsv) << each.rgb.ToHexRgb();
        EXPECT_EQ(ColorValue::RgbToHsl(each.rgb), each.hsl) << each.rgb.ToHexRgb();
        EXPECT_EQ(ColorValue::HsvToHsl(each.hsv), each.hsl) << each.rgb.ToHexRgb();
        EXPECT_EQ(ColorValue::HslToHsv(each.hsl), each.hsv) << each.rgb.ToHexRgb();
    }
    EXPECT_EQ(ColorValue::HsvToRgb(360, 1, 1, 1), ColorValue::Red);
    // Toward zero, so a small negative hue lies in the first part of the circle.
    EXPECT_EQ(ColorValue::HsvToRgb(-30, 1, 1, 1), (Colour{1, -0.5f, 0, 1}));
    EXPECT_EQ(ColorValue::HsvToRgb(-90, 1, 1, 1), (Colour{1, 0, 1.5f, 1}));
}

TEST(ColorValue, ReadsAndWritesHexadecimals) {
    EXPECT_EQ(ColorValue::ToHex({1, 0.5f, 0, 1}), "FF8000FF");
    EXPECT_EQ(ColorValue::FromHex("FF8000"), (Colour{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(ColorValue::FromHex("ff800080"), (Colour{1, 128 / 255.0f, 0, 128 / 255.0f}));
    EXPECT_EQ(ColorValue::FromHex("FF8000x"), (Colour{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(ColorValue::FromHex(" F8 00"), (Colour{15 / 255.0f, 8 / 255.0f, 0, 1}));
    for (const char* wrong : {"", "FF800", "GG8000", "  8000", "-18000", "FF8000x0"}) {
        EXPECT_THROW(ColorValue::FromHex(wrong), FormatException) << wrong;
    }
}

}  // namespace
}  // namespace game
