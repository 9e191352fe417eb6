#pragma once

#include "engine/widgets/canvas.h"

namespace game {

// The canvases that widgets put themselves on.
struct CanvasUtils {
    // The nearest canvas upward; missing when there is none.
    static Ref<Canvas> GetCanvas(const Object& object) { return Canvas::Of(object); }
    // The canvas of the object "Canvas", which every scene with screens has. RequiredComponentException when
    // it isn't a canvas.
    static Ref<Canvas> GetMainCanvas();
};

}  // namespace game
