#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// Red, green, blue and alpha, 0 to 1. Not clamped: a tint may exceed 1.
struct Colour {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    bool operator==(const Colour&) const = default;
    friend Colour operator*(const Colour& x, const Colour& y) {
        return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
    }
    Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // t is clamped to 0..1.
    static Colour Lerp(const Colour& from, const Colour& to, float t);
    static Colour FromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) {
        return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
    }
    // Clamped, times 255, nearest with halves to even: 0.5 gives 128.
    static uint8_t ToByte(float channel);

    // "RRGGBB" and "RRGGBBAA", upper case.
    std::string ToHexRgb() const;
    std::string ToHexRgba() const;
    // "#" and 3, 4, 6 or 8 hexadecimal digits; false, and nothing changed, for anything else.
    static bool TryParse(std::string_view text, Colour& colour);

    static const Colour White, Black, Clear;
};

inline constexpr Colour Colour::White{1, 1, 1, 1};
inline constexpr Colour Colour::Black{0, 0, 0, 1};
inline constexpr Colour Colour::Clear{0, 0, 0, 0};

}  // namespace game
