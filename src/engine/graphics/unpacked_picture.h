#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace game {

// The pixels of a PNG or JPEG file: four bytes each, the lowest row first. The file may come from anybody:
// damaged ones are refused, and sizes are looked at before memory is taken. Any thread may read one.
struct UnpackedPicture {
    int width = 0;
    int height = 0;
    bool alpha = false;
    std::vector<uint8_t> pixels;

    // Nothing when the bytes can't be read, or a side is longer than that.
    static std::optional<UnpackedPicture> Read(std::span<const uint8_t> file, int longestSide);
    // Reads size and alpha only.
    static std::optional<UnpackedPicture> ReadHead(std::span<const uint8_t> file, int longestSide);
};

}  // namespace game
