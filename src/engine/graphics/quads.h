#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/texture.h"
#include "engine/maths/maths.h"

namespace game {

// One corner of a quad on the screen, as the device takes it.
struct QuadCorner {
    // In pixels from the lower left corner of the screen.
    Vector2 position;
    // In the texture, 0 to 1.
    Vector2 coordinates;
    // Half floats: a tint may exceed 1.
    uint16_t colour[4] = {};
    // The rounded rectangle of which the quad shows a part, in eighths of a pixel: this corner from its
    // centre, half its size, the radius of its corners, how softly its edge ends, and the width of its line
    // if it is an outline.
    int16_t fromCentre[2] = {};
    int16_t halfSize[2] = {};
    int16_t radius = 0;
    int16_t softness = 0;
    int16_t line = 0;
    // Which of the textures that are drawn at once: see QuadRenderer.
    int16_t picture = 0;
};

uint16_t ToHalf(float value);
float FromHalf(uint16_t value);

// Quads in drawing order, four corners each; neighbours of one texture are drawn together.
struct QuadList {
    struct Run {
        Ref<Texture> texture;
        int quads;
    };
    std::vector<QuadCorner> corners;
    std::vector<Run> runs;

    void Clear() {
        corners.clear();
        runs.clear();
    }
    // Four new corners to fill in.
    QuadCorner* Add(const Ref<Texture>& texture) {
        if (runs.empty() || runs.back().texture.Kept() != texture.Kept()) runs.push_back({texture, 0});
        ++runs.back().quads;
        corners.resize(corners.size() + 4);
        return &corners[corners.size() - 4];
    }
};

}  // namespace game
