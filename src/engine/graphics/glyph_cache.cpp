#include "engine/graphics/glyph_cache.h"

#include <algorithm>
#include <cmath>

#include "engine/base/client.h"

namespace game {

namespace {

constexpr int firstSide = 1024;
constexpr int largestSide = 4096;
constexpr int whiteSide = 4;
constexpr int gap = 1;

}  // namespace

GlyphCache& GlyphCache::Get() {
    static constinit ClientLocal<GlyphCache> cache;
    return *cache;
}

GlyphCache::GlyphCache() {
    Clear(firstSide);
}

void GlyphCache::Clear(int side) {
    if (!atlas || atlas->Width() != side) atlas = Texture::Make(side, side);
    // Transparent white: smoothing at the edge of a character doesn't darken it.
    const std::span<uint8_t> bytes = atlas->Bytes();
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = i % 4 == 3 ? 0 : 255;
    const std::vector<Colour> white(whiteSide * whiteSide, Colour::White);
    atlas->SetPixels(0, 0, whiteSide, whiteSide, white);
    atlas->Upload();
    glyphs.clear();
    penX = whiteSide + gap;
    rowY = 0;
    rowHeight = whiteSide;
    ++generation;
}

Vector2 GlyphCache::White() const {
    const float middle = float(whiteSide) / 2 / float(atlas->Width());
    return {middle, middle};
}

bool GlyphCache::Reserve(int width, int height, int& x, int& y) {
    if (penX + width > atlas->Width()) {
        penX = 0;
        rowY += rowHeight + gap;
        rowHeight = 0;
    }
    if (rowY + height > atlas->Height() || width > atlas->Width()) return false;
    x = penX;
    y = rowY;
    penX += width + gap;
    rowHeight = std::max(rowHeight, height);
    return true;
}

const GlyphCache::Glyph& GlyphCache::Find(const Font& font, char32_t character, float pixels, int shift) {
    const Key key{&font, character, int(std::lround(pixels * 4)), shift};
    const auto known = glyphs.find(key);
    if (known != glyphs.end()) return known->second;

    if (std::find_if(fonts.begin(), fonts.end(),
                     [&](const Ref<Font>& other) { return other.Kept() == &font; }) == fonts.end()) {
        fonts.push_back(Ref<Font>(const_cast<Font*>(&font)));
    }
    const Font::Shape shape = font.Draw(character, float(key.size) / 4, float(shift) / ShiftsPerPixel);
    Glyph glyph;
    int x = 0, y = 0;
    if (shape.width > 0) {
        if (!Reserve(shape.width, shape.height, x, y)) {
            Clear(std::min(atlas->Width() * 2, largestSide));
            if (!Reserve(shape.width, shape.height, x, y)) return glyphs[key];
        }
        const std::span<uint8_t> bytes = atlas->Bytes();
        for (int row = 0; row < shape.height; ++row) {
            uint8_t* to = &bytes[(size_t(y + shape.height - 1 - row) * atlas->Width() + x) * 4 + 3];
            const uint8_t* from = &shape.coverage[size_t(row) * shape.width];
            for (int column = 0; column < shape.width; ++column) to[column * 4] = from[column];
        }
        atlas->UploadRows(y, shape.height);
        const float side = float(atlas->Width());
        glyph.area = {float(shape.left), float(shape.top - shape.height), float(shape.width),
                      float(shape.height)};
        glyph.coordinates = {float(x) / side, float(y) / side, float(shape.width) / side,
                             float(shape.height) / side};
    }
    return glyphs[key] = glyph;
}

}  // namespace game
