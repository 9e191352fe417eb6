#pragma once

#include <cstdint>

#include "engine/maths/vector.h"

namespace game {

class WalkGrid;

// Two ways from where the attackers begin to a bomb site. On each there is a place to wait, out of sight from
// the site and some seconds from it, so that all can go for it at once and from two sides.
struct BombApproach {
    // On the shortest way.
    Vector3 near;
    // On the way that enters the site farthest from there, of some that are tried; the same for the same
    // number.
    Vector3 wide;

    static BombApproach Find(const WalkGrid& grid, Vector3 start, Vector3 site, uint32_t number);
};

}  // namespace game
