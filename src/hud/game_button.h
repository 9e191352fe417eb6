#pragma once

#include "engine/base/event.h"
#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

// A button over a match that tells when a finger comes down on it, and when that finger is lifted. The name
// of its object is its name in the player's own layout.
class GameButton : public View, public PointerDownHandler, public PointerUpHandler {
public:
    Action<> Down;
    Action<> Up;

    void OnPointerDown(const PointerEvent&) override { Down(); }
    void OnPointerUp(const PointerEvent&) override { Up(); }

protected:
    // Whether the key that does the same is meant for the match: nobody types, and no screen lies above it.
    static bool HearsKeys();
};

}  // namespace game
