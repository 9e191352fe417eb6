#include "engine/graphics/packed_picture.h"

#include <algorithm>
#include <fstream>
#include <utility>

#include "engine/assets/files.h"
#include "engine/graphics/block_packer.h"
#include "engine/graphics/texture.h"
#include "engine/text/number_text.h"

namespace game {

namespace {

constexpr std::pair<std::string_view, PackedPicture::Kind> kinds[] = {
    {"opaque", PackedPicture::Kind::Opaque},
    {"clear", PackedPicture::Kind::Clear},
    {"relief", PackedPicture::Kind::Relief}};

}  // namespace

std::optional<PackedPicture> PackedPicture::ReadHead(std::string_view file) {
    file = file.substr(0, file.find('\n'));
    const auto next = [&file] {
        const std::string_view word = file.substr(0, file.find(' '));
        file.remove_prefix(std::min(word.size() + 1, file.size()));
        return word;
    };
    const std::string_view name = next();
    const auto kind = std::find_if(std::begin(kinds), std::end(kinds),
                                   [&](const auto& known) { return known.first == name; });
    PackedPicture picture;
    picture.width = ParseInt(next()).value_or(0);
    picture.height = ParseInt(next()).value_or(0);
    const auto fits = [](int side) { return side >= 1 && side <= Texture::LongestSide; };
    if (kind == std::end(kinds) || !fits(picture.width) || !fits(picture.height)) return std::nullopt;
    picture.kind = kind->second;
    return picture;
}

std::optional<PackedPicture> PackedPicture::Open(const std::string& path) {
    if (!path.ends_with(".packed")) return std::nullopt;
    std::ifstream stream(path, std::ios::binary);
    std::string head;
    std::getline(stream, head);
    return ReadHead(head);
}

std::string PackedPicture::ReadBlocks(const std::string& path) {
    std::string file = Files::Read(path).value_or("");
    return file.erase(0, file.find('\n') + 1);
}

size_t PackedPicture::ByteCount(int columns, int rows) const {
    return size_t((columns + 3) / 4) * ((rows + 3) / 4) * (kind == Kind::Opaque ? 8 : 16);
}

std::string PackedPicture::Pack(std::vector<uint8_t> pixels) const {
    std::string packed;
    const bool isRelief = kind == Kind::Relief;
    for (int columns = width, rows = height;;) {
        for (int y = 0; y < rows; y += 4) {
            for (int x = 0; x < columns; x += 4) {
                BlockPacker::Pixels block;
                for (int i = 0; i < 16; ++i) {
                    const int column = std::min(x + i % 4, columns - 1), row = std::min(y + i / 4, rows - 1);
                    const uint8_t* const from = &pixels[(size_t(row) * columns + column) * 4];
                    if (isRelief) {
                        block[i] = {from[1], from[2], 0, from[0]};
                    } else {
                        block[i] = {from[0], from[1], from[2], from[3]};
                    }
                }
                const auto add = [&](const BlockPacker::Bytes& bytes) {
                    packed.append(reinterpret_cast<const char*>(bytes.data()), bytes.size());
                };
                if (kind != Kind::Opaque) add(BlockPacker::PackAlpha(block));
                // What is bright to the eye counts more.
                add(BlockPacker::PackColours(
                    block, isRelief ? std::array<int, 3>{1, 1, 0} : std::array<int, 3>{3, 6, 1}));
            }
        }
        if (columns == 1 && rows == 1) return packed;
        pixels = Halve(pixels.data(), columns, rows);
        columns = std::max(columns / 2, 1);
        rows = std::max(rows / 2, 1);
    }
}

std::vector<uint8_t> PackedPicture::Halve(const uint8_t* from, int width, int height) {
    const int columns = std::max(width / 2, 1), rows = std::max(height / 2, 1);
    const int right = width > 1 ? 4 : 0, below = height > 1 ? width * 4 : 0;
    std::vector<uint8_t> half(size_t(columns) * rows * 4);
    uint8_t* to = half.data();
    for (int y = 0; y < rows; ++y) {
        const uint8_t* upper = from + size_t(y) * 2 * width * 4;
        for (int x = 0; x < columns; ++x, upper += 8) {
            const uint8_t* const lower = upper + below;
            for (int i = 0; i < 4; ++i)
                *to++ = uint8_t((upper[i] + upper[right + i] + lower[i] + lower[right + i] + 2) / 4);
        }
    }
    return half;
}

}  // namespace game
