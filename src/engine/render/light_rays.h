#pragma once

#include <vector>

#include "engine/render/solid_tree.h"

namespace game {

// How much light of the sun and of the sky reaches a place, 0 to 1.
struct LightShares {
    float sun = 0;
    float sky = 0;
};

// Ray tracing for baked light: the directions in which places are asked for it. The same for all, so that no
// grain shows.
class LightRays {
public:
    explicit LightRays(Vector3 toSun);
    // The light on a surface; that of the whole sky counts by how straight it falls.
    LightShares At(const SolidTree& solids, Vector3 place, Vector3 normal) const;
    // The light in the air.
    LightShares At(const SolidTree& solids, Vector3 place) const;

private:
    float Sun(const SolidTree& solids, Vector3 place) const;
    // How much light comes from one direction of the sky.
    float Seen(const SolidTree& solids, Vector3 place, Vector3 way) const;

    std::vector<Vector3> sun;
    std::vector<Vector3> sky;
};

}  // namespace game
