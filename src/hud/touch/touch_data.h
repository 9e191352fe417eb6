#pragma once

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/widgets/input.h"

namespace game {

class RectPlacement;

// One finger, from going down to going up. TouchHandler keeps it up to date; the zones that hold it see the
// same record.
struct TouchData {
    // In pixels from the lower left corner of the screen.
    Vector2 position;
    // When it went down.
    float time = 0;
    TouchPhase phase = TouchPhase::Began;
    // The engine's; -1 is the mouse.
    int fingerId = -1;
    // Never used again by the same handler.
    int id = -1;
    // A zone has taken it for itself, and those below don't get it any more. Anew in every frame.
    bool blocked = false;
    // The rectangle that covers the screen, in which places are measured.
    Ref<RectPlacement> interactiveArea;
    // How many zones have it by now. Anew in every frame.
    int rank = 0;

    // In the interactive area's own space, as if that covered the whole screen.
    Vector2 LocalPosition() const;
    // The same as a share of the screen.
    Vector2 NormalizedPosition() const;
};

}  // namespace game
