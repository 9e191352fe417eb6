#pragma once

#include "engine/maths/vector.h"

namespace game {

// Camera collision: where a camera can be that looks at something, so that no wall is between them and nobody
// stands in its way.
class FreeView {
public:
    // The place on the way from there that is nearest to the wanted one and in front of all walls.
    static Vector3 StopBeforeWall(Vector3 seen, Vector3 wanted);
    // The direction that is nearest to the wanted one and has nothing in the way for so many metres, nor a
    // player there; the emptiest when there is none.
    static Vector3 FindWay(Vector3 seen, Vector3 direction, float length);
};

}  // namespace game
