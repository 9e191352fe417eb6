#include "engine/graphics/quads.h"

#include <algorithm>
#include <bit>

namespace game {

// Rounds to a half float, only for colours: what is too large or no number becomes the largest value, what is
// tiny or negative 0.
uint16_t ToHalf(float value) {
    if (!(value > 6.2e-5f)) return 0;
    const uint32_t bits = std::bit_cast<uint32_t>(std::min(value, 65504.0f)) + 0x1000;
    return uint16_t(std::min((bits - 0x38000000u) >> 13, 0x7BFFu));
}

float FromHalf(uint16_t value) {
    return value == 0 ? 0 : std::bit_cast<float>((uint32_t(value) << 13) + 0x38000000u);
}

}  // namespace game
