#include "settings/color_value.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/error.h"
#include "engine/maths/maths.h"

namespace game {

namespace {

struct Extremes {
    float high;
    float low;
    // Without a hue.
    bool IsGrey() const { return high == 0 || low == 1 || high == low; }
};

Extremes ExtremesOf(float r, float g, float b) {
    return {std::max({r, g, b}), std::min({r, g, b})};
}

float Hue(float r, float g, float b, const Extremes& of) {
    const float range = of.high - of.low;
    const float hue = 60 * (r == of.high   ? (g - b) / range
                            : g == of.high ? 2 + (b - r) / range
                                           : 4 + (r - g) / range);
    return hue < 0 ? hue + 360 : hue;
}

// How much the channels can differ at this lightness.
float RangeAt(float lightness) {
    return 1 - std::abs(2 * lightness - 1);
}

float ReadByte(std::string_view piece) {
    while (!piece.empty() && piece.front() == ' ') piece.remove_prefix(1);
    while (!piece.empty() && piece.back() == ' ') piece.remove_suffix(1);
    uint8_t value = 0;
    const auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), value, 16);
    if (error != std::errc() || end != piece.data() + piece.size()) throw FormatException("Not a colour");
    return float(value) / 255;
}

}  // namespace

Colour ColorValue::HsvToRgb(float h, float s, float v, float a) {
    const float x = h / 60;
    const int i = ToInt(x);
    const float f = x - float(i);
    const float p = (1 - s) * v, q = (1 - f * s) * v, t = (1 - (1 - f) * s) * v;
    switch (i % 6) {
        case 0:
            return {v, t, p, a};
        case 1:
            return {q, v, p, a};
        case 2:
            return {p, v, t, a};
        case 3:
            return {p, q, v, a};
        case 4:
            return {t, p, v, a};
        default:
            return {v, p, q, a};
    }
}

HsvColor ColorValue::RgbToHsv(float r, float g, float b, float a) {
    const Extremes of = ExtremesOf(r, g, b);
    if (of.IsGrey()) return {0, 0, of.high, a};
    return {Hue(r, g, b, of), (of.high - of.low) / of.high, of.high, a};
}

HslColor ColorValue::RgbToHsl(float r, float g, float b, float a) {
    const Extremes of = ExtremesOf(r, g, b);
    const float l = (of.high + of.low) * 0.5f;
    if (of.IsGrey()) return {0, 0, l, a};
    return {Hue(r, g, b, of), (of.high - of.low) / RangeAt(l), l, a};
}

HslColor ColorValue::HsvToHsl(const HsvColor& c) {
    const float l = c.v * (2 - c.s) * 0.5f;
    return {c.h, l == 0 || l == 1 ? 0 : c.v * c.s / RangeAt(l), l, c.a};
}

HsvColor ColorValue::HslToHsv(const HslColor& c) {
    const float v = (2 * c.l + c.s * RangeAt(c.l)) * 0.5f;
    return {c.h, v == 0 ? 0 : 2 * (v - c.l) / v, v, c.a};
}

Colour ColorValue::FromHex(std::string_view text) {
    if (text.size() < 6) throw FormatException("Not a colour");
    return {ReadByte(text.substr(0, 2)), ReadByte(text.substr(2, 2)), ReadByte(text.substr(4, 2)),
            text.size() == 8 ? ReadByte(text.substr(6, 2)) : 1};
}

}  // namespace game
