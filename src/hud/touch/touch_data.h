#pragma once

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/widgets/input.h"

namespace game {

class RectPlacement;

// One finger, from going down to going up. TouchHandler keeps it up to date; the zones that hold it see the
// same record.
struct TouchData {
    // Where the finger is, in pixels from the lower left corner of the screen.
    Vector2 position;
    // When the finger went down.
    float time = 0;
    TouchPhase phase = TouchPhase::Began;
    // The engine's number of the finger; -1 is the mouse.
    int fingerId = -1;
    // A number that the same handler never uses again.
    int id = -1;
    // Whether a zone has taken the finger for itself: those below don't get it any more. Anew in every frame.
    bool blocked = false;
    // The rectangle that covers the screen, in which places are measured.
    Ref<RectPlacement> interactiveArea;
    // How many zones have the finger by now. Anew in every frame.
    int rank = 0;

    // The place in the interactive area's own space, as if that covered the whole screen.
    Vector2 LocalPosition() const;
    // The place as a share of the screen.
    Vector2 NormalizedPosition() const;
};

}  // namespace game
