#pragma once

#include "engine/maths/vector.h"
#include "engine/text/enum_names.h"

namespace game {

// Where something lies in a larger area.
enum class Alignment { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Alignment, {"TopLeft", Alignment::TopLeft}, {"Top", Alignment::Top},
           {"TopRight", Alignment::TopRight}, {"Left", Alignment::Left}, {"Centre", Alignment::Centre},
           {"Right", Alignment::Right}, {"BottomLeft", Alignment::BottomLeft}, {"Bottom", Alignment::Bottom},
           {"BottomRight", Alignment::BottomRight});

// An alignment as shares of the free space: x 0 is left, y 0 is the bottom.
inline Vector2 AlignmentShares(Alignment value) {
    return {float(int(value) % 3) / 2, float(2 - int(value) / 3) / 2};
}

}  // namespace game
