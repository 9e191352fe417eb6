#pragma once

#include "engine/objects/component.h"

namespace game {

class RectPlacement;

// A component that places or sizes rectangles by rule: a layout group, or a text that fits its own rectangle.
// All running ones are asked before each frame is drawn, until nothing changes any more.
class LayoutPart {
public:
    virtual ~LayoutPart() = default;
    // Brings everything in line; tells whether anything had to change.
    virtual bool Arrange() = 0;

    // Lays out one rectangle and all below it now. Works on inactive objects.
    static void Rebuild(RectPlacement& placement);

protected:
    // Called by the component when it starts and stops running.
    void Join();
    void Leave();

private:
    // The part's place among all that run.
    int place = -1;
};

}  // namespace game
