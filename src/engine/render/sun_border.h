#pragma once

#include <cstdint>
#include <functional>
#include <vector>

namespace game {

enum class SunState : uint8_t { Shade, Sun, Hidden };

// How far each texel of a surface is from the border between sun and shade, row by row: 0.5 on the border, more
// in the sun, 0.2 for each texel. What is drawn between such texels is straight where the border is, and has
// its corners, though the border is much finer than a texel. The state is asked of places between texels, too.
std::vector<float> FindSunBorder(int columns, int rows,
                                 const std::function<SunState(float column, float row)>& stateAt);

}  // namespace game
