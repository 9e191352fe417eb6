#pragma once

#include <string>
#include <string_view>

#include "engine/maths/colour.h"

namespace game {

// Hue in degrees, saturation, brightness, alpha.
struct HsvColor {
    float h = 0;
    float s = 0;
    float v = 0;
    float a = 0;
    bool operator==(const HsvColor&) const = default;
};

// Hue in degrees, saturation, lightness, alpha.
struct HslColor {
    float h = 0;
    float s = 0;
    float l = 0;
    float a = 0;
    bool operator==(const HslColor&) const = default;
};

// The arithmetic of colour pickers. Nothing is clamped. Greys have hue and saturation 0.
struct ColorValue {
    // A hue of 360 is that of 0; one below 0 is not wrapped.
    static Colour HsvToRgb(float h, float s, float v, float a);
    static Colour HsvToRgb(const HsvColor& c) { return HsvToRgb(c.h, c.s, c.v, c.a); }
    // Hues from 0 up to, not including, 360.
    static HsvColor RgbToHsv(float r, float g, float b, float a);
    static HsvColor RgbToHsv(const Colour& c) { return RgbToHsv(c.r, c.g, c.b, c.a); }
    static HslColor RgbToHsl(float r, float g, float b, float a);
    static HslColor RgbToHsl(const Colour& c) { return RgbToHsl(c.r, c.g, c.b, c.a); }
    static HslColor HsvToHsl(const HsvColor& c);
    static HsvColor HslToHsv(const HslColor& c);

    // "RRGGBBAA"
    static std::string ToHex(const Colour& c) { return c.ToHexRgba(); }
    // "RRGGBB" or "RRGGBBAA", in either case; FormatException for less, or other characters. Any other length
    // has no alpha.
    static Colour FromHex(std::string_view text);

    static Colour Lighten(const Colour& c, float x) { return {c.r + x, c.g + x, c.b + x, 1}; }
    static Colour Darken(const Colour& c, float x) { return {c.r - x, c.g - x, c.b - x, 1}; }
    static Colour Invert(const Colour& c) { return {1 - c.r, 1 - c.g, 1 - c.b, c.a}; }
    static Colour WithAlpha(const Colour& c, float x) { return c.WithAlpha(x); }
    static Colour Translucent(const Colour& c) { return c.WithAlpha(0.75f); }

    static constexpr Colour SteelBlue{70 / 255.0f, 130 / 255.0f, 180 / 255.0f, 1};
    static constexpr Colour LightSteelBlue{176 / 255.0f, 196 / 255.0f, 222 / 255.0f, 1};
    static constexpr Colour White{1, 1, 1, 1};
    static constexpr Colour Black{0, 0, 0, 1};
    static constexpr Colour NearBlack{0.1f, 0.1f, 0.1f, 1};
    static constexpr Colour RedTint90{1, 0.9f, 0.9f, 1};
    static constexpr Colour RedTint75{1, 0.75f, 0.75f, 1};
    static constexpr Colour RedTint50{1, 0.5f, 0.5f, 1};
    static constexpr Colour RedTint25{1, 0.25f, 0.25f, 1};
    static constexpr Colour GreenTint90{0.9f, 1, 0.9f, 1};
    static constexpr Colour GreenTint75{0.75f, 1, 0.75f, 1};
    static constexpr Colour GreenTint50{0.5f, 1, 0.5f, 1};
    static constexpr Colour GreenTint25{0.25f, 1, 0.25f, 1};
    static constexpr Colour BlueTint90{0.9f, 0.9f, 1, 1};
    static constexpr Colour BlueTint75{0.75f, 0.75f, 1, 1};
    static constexpr Colour BlueTint50{0.5f, 0.5f, 1, 1};
    static constexpr Colour BlueTint25{0.25f, 0.25f, 1, 1};
    static constexpr Colour CyanTint75{0.75f, 1, 1, 1};
    static constexpr Colour CyanTint50{0.5f, 1, 1, 1};
    static constexpr Colour CyanTint25{0.25f, 1, 1, 1};
    static constexpr Colour MagentaTint75{1, 0.75f, 1, 1};
    static constexpr Colour MagentaTint50{1, 0.5f, 1, 1};
    static constexpr Colour MagentaTint25{1, 0.25f, 1, 1};
    static constexpr Colour YellowTint75{1, 1, 0.75f, 1};
    static constexpr Colour YellowTint50{1, 1, 0.5f, 1};
    static constexpr Colour YellowTint25{1, 1, 0.25f, 1};
    static constexpr Colour Clear{0, 0, 0, 0};
    static constexpr Colour ClearWhite{1, 1, 1, 0};
    static constexpr Colour OpaqueWhite{1, 1, 1, 1};
    static constexpr Colour Red{1, 0, 0, 1};
    static constexpr Colour Brown{165 / 255.0f, 42 / 255.0f, 42 / 255.0f, 1};
    static constexpr Colour Grey{190 / 255.0f, 190 / 255.0f, 190 / 255.0f, 1};
    static constexpr Colour Pink{1, 192 / 255.0f, 203 / 255.0f, 1};
    static constexpr Colour Green{0, 1, 0, 1};
    static constexpr Colour Tan{210 / 255.0f, 180 / 255.0f, 140 / 255.0f, 1};
    static constexpr Colour Yellow{1, 1, 0, 1};
    static constexpr Colour Maroon{128 / 255.0f, 0, 0, 1};
    static constexpr Colour Navy{0, 0, 128 / 255.0f, 1};
    static constexpr Colour Magenta{1, 0, 1, 1};
    static constexpr Colour Blue{0, 0, 1, 1};
    static constexpr Colour Cyan{0, 1, 1, 1};
    static constexpr Colour Orange{1, 165 / 255.0f, 0, 1};
};

// Single values of a colour, such as its hue.
struct ColorHsvExtensions {
    static Colour ToColor(const HsvColor& c) { return ColorValue::HsvToRgb(c); }
    static HsvColor ToHsv(const Colour& c) { return ColorValue::RgbToHsv(c); }
    static float Hue(const Colour& c) { return ToHsv(c).h; }
    static float Saturation(const Colour& c) { return ToHsv(c).s; }
    static float Brightness(const Colour& c) { return ToHsv(c).v; }
};

}  // namespace game
