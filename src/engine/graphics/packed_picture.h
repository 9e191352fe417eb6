#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// A compressed texture (ETC2), as the device draws it: in a quarter of the memory or less, with all its
// smaller copies, and nothing to unpack. content/build.py has them made; a file is a line of text and then
// the blocks of each copy, from the largest one on.
struct PackedPicture {
    // Half a byte for each pixel; with alpha a byte. A relief has no alpha: there its first channel is stored
    // as such, which is more exact.
    enum class Kind { Opaque, Clear, Relief };

    int width = 0;
    int height = 0;
    Kind kind = Kind::Opaque;

    // Reads size and kind from the first line of a file. Nothing when it is none, or larger than a device can
    // show.
    static std::optional<PackedPicture> ReadHead(std::string_view file);
    static std::optional<PackedPicture> Open(const std::string& path);
    static std::string ReadBlocks(const std::string& path);
    // The size of a copy that has so many pixels, in bytes.
    size_t ByteCount(int columns, int rows) const;
    // The blocks of all copies (mipmaps), from plain pixels of four bytes each.
    std::string Pack(std::vector<uint8_t> pixels) const;

    // The next mipmap, half as large: each pixel is the mean of four.
    static std::vector<uint8_t> Halve(const uint8_t* from, int width, int height);
};

}  // namespace game
