#pragma once

#include <array>
#include <cstdint>

namespace game {

// An encoder for ETC2 and EAC, the compressed textures that every device with OpenGL ES 3 draws: blocks of 4
// by 4 pixels, 8 bytes for their colours and another 8 for their alpha. It takes its time to find the best;
// programs that make content do it.
struct BlockPacker {
    // Red, green, blue and alpha of each pixel, row by row.
    using Pixels = std::array<std::array<uint8_t, 4>, 16>;
    using Bytes = std::array<uint8_t, 8>;

    // Weights say how much an error counts in red, green and blue.
    static Bytes PackColours(const Pixels& pixels, const std::array<int, 3>& weights);
    static Bytes PackAlpha(const Pixels& pixels);
};

}  // namespace game
