/*
 * Blends colours and turns them into hexadecimal text and back. Both text forms send each channel
 * through the byte rounding, so a tint above 1 is written as FF. Parsing goes from digits to bytes
 * to floats and sets the caller's colour only once the whole text has passed.
 */
#include "engine/maths/colour.h"

#include <cmath>

#include "engine/maths/maths.h"

namespace game {

Colour Colour::Lerp(const Colour& from, const Colour& to, float t) {
    return {game::Lerp(from.r, to.r, t), game::Lerp(from.g, to.g, t), game::Lerp(from.b, to.b, t),
            game::Lerp(from.a, to.a, t)};
}

// After the clamp the product is 0 to 255, so the cast can't wrap; not-a-number ends as 0.
uint8_t Colour::ToByte(float channel) {
    return uint8_t(RoundToInt(Clamp01(channel) * 255));
}

static void AppendHex(std::string& text, float channel) {
    constexpr char digits[] = "0123456789ABCDEF";
    const uint8_t byte = Colour::ToByte(channel);
    text += digits[byte >> 4];
    text += digits[byte & 15];
}

std::string Colour::ToHexRgb() const {
    std::string text;
    for (float channel : {r, g, b}) AppendHex(text, channel);
    return text;
}

std::string Colour::ToHexRgba() const {
    std::string text = ToHexRgb();
    AppendHex(text, a);
    return text;
}

bool Colour::TryParse(std::string_view text, Colour& colour) {
    if (text.empty() || text[0] != '#') return false;
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return false;
    int digits[8];
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c >= '0' && c <= '9')
            digits[i] = c - '0';
        else if (c >= 'a' && c <= 'f')
            digits[i] = c - 'a' + 10;
        else if (c >= 'A' && c <= 'F')
            digits[i] = c - 'A' + 10;
        else
            return false;
    }
    // Alpha stays 255 when the text names only three channels.
    uint8_t bytes[4] = {0, 0, 0, 255};
    const size_t channels = isShort ? text.size() : text.size() / 2;
    for (size_t i = 0; i < channels; ++i) {
        // A short digit counts as itself twice: f is 15 * 17 = 255, and 8 is 136, or 0x88.
        bytes[i] = uint8_t(isShort ? digits[i] * 17 : digits[2 * i] * 16 + digits[2 * i + 1]);
    }
    colour = FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
    return true;
}

}  // namespace game
