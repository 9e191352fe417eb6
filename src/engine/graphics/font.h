#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// A font in any size. Measuring works without a screen.
class Font : public Asset {
public:
    // Reads a font file; FormatException when it can't be read.
    static Ref<Font> Open(const std::string& file);
    // What texts without a font of their own use: the asset "Fonts/Default". Without it, one that shows
    // nothing.
    static const Ref<Font>& Default();

    Font();
    ~Font() override;

    // Measures are in pixels, at a size in pixels.

    // How far the pen moves on after a character, and how much nearer two neighbours stand than that.
    float Advance(char32_t character, float size) const;
    float Kerning(char32_t left, char32_t right, float size) const;
    // Lengths from the base line up to the highest letters, and from one base line to the next.
    float Ascent(float size) const;
    float LineHeight(float size) const;

    // A glyph: how a character covers the pixels of a screen.
    struct Shape {
        // Where the first column lies from the pen, and the first row above the base line; rows go down.
        int left = 0;
        int top = 0;
        int width = 0;
        int height = 0;
        std::vector<uint8_t> coverage;
    };
    // The glyph of a character, with the pen that share of a pixel to the right.
    Shape Draw(char32_t character, float size, float shift) const;

private:
    struct Face;
    static std::unique_ptr<Face> OpenFace(const std::string& file);
    std::unique_ptr<Face> face;
};

}  // namespace game
