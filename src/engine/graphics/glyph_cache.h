#pragma once

#include <unordered_map>

#include "engine/graphics/font.h"
#include "engine/graphics/texture.h"
#include "engine/maths/maths.h"

namespace game {

// The glyph atlas: all characters that texts of the current client have drawn, side by side in one texture.
class GlyphCache {
public:
    // Places within a pixel at which a character is drawn; its pen is moved to the nearest one.
    static constexpr int ShiftsPerPixel = 4;

    struct Glyph {
        // The character's rectangle in pixels from the pen, y upward.
        Rect area;
        // The character's rectangle in the texture, 0 to 1.
        Rect coordinates;
    };

    static GlyphCache& Get();
    GlyphCache();

    // The place of a character in the atlas; drawn there if need be. What can't be seen has an empty area.
    const Glyph& Find(const Font& font, char32_t character, float pixels, int shift);

    const Ref<Texture>& Atlas() const { return atlas; }
    // A place that is plain white, so that panels and texts are drawn together.
    Vector2 White() const;
    // Rises whenever the characters have been laid out anew, and all that was drawn with them has to be drawn
    // again.
    int Generation() const { return generation; }

private:
    struct Key {
        const Font* font;
        char32_t character;
        int size;
        int shift;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        size_t operator()(const Key& key) const {
            return std::hash<const void*>()(key.font) ^ (size_t(key.character) * 0x9E3779B1u) ^
                   (size_t(key.size) << 20) ^ (size_t(key.shift) << 44);
        }
    };
    void Clear(int side);
    bool Reserve(int width, int height, int& x, int& y);

    Ref<Texture> atlas;
    std::unordered_map<Key, Glyph, Hash> glyphs;
    // Keeps the addresses in the keys from being used again.
    std::vector<Ref<Font>> fonts;
    int generation = 0;
    int penX = 0;
    int rowY = 0;
    int rowHeight = 0;
};

}  // namespace game
