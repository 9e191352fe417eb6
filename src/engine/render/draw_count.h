#pragma once

namespace game {

// Draw calls and triangles that the cameras of the current client have given to the device in the last frame,
// shadows included.
struct DrawCount {
    int calls = 0;
    int triangles = 0;

    static DrawCount LastFrame();
};

}  // namespace game
