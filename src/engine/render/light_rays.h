#pragma once

#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/render/solid_tree.h"

namespace game {

// How much light of the sun and of the sky reaches a place, 0 to 1, and how much the surfaces around it throw
// back of the sun's: of red light, and of green and blue light. Two colours are enough to tell that a wall is
// red or a roof turquoise.
struct LightShares {
    float sun = 0;
    float sky = 0;
    float red = 0;
    float blue = 0;

    LightShares operator+(const LightShares& o) const {
        return {sun + o.sun, sky + o.sky, red + o.red, blue + o.blue};
    }
    LightShares operator*(float by) const { return {sun * by, sky * by, red * by, blue * by}; }
    // What is thrown back, as a byte: finer steps for what is dark.
    static uint8_t ToByte(float bounced) { return uint8_t(std::sqrt(Clamp01(bounced)) * 255); }
};

// Ray tracing for baked light: the directions in which places are asked for it. The same for all, so that no
// grain shows.
class LightRays {
public:
    // Something that shines, with its colour and how bright it is, 0 to 1.
    struct Lamp {
        Vector3 place;
        Colour colour;
        float strength = 1;
    };

    explicit LightRays(Vector3 toSun, std::vector<Lamp> lamps = {});
    // The light on a surface, without the sun; it counts by how straight it falls.
    LightShares At(const SolidTree& solids, Vector3 place, Vector3 normal) const;
    // Whether the sun can fall on such a surface at all.
    bool Faces(Vector3 normal) const { return Vector3::Dot(normal, sun[0]) > 0; }
    // Whether the middle of the sun is seen from there, and how much of it, 0 to 1.
    bool IsSunny(const SolidTree& solids, Vector3 place) const;
    float SunAt(const SolidTree& solids, Vector3 place) const;
    // The light in the air.
    LightShares At(const SolidTree& solids, Vector3 place) const;

private:
    // Adds the light that comes from one direction.
    void Add(LightShares& light, float share, const SolidTree& solids, Vector3 place, Vector3 way) const;
    // Adds what lamps near by give. The normal is 0 in the air.
    void AddLamps(LightShares& light, const SolidTree& solids, Vector3 place, Vector3 normal) const;

    std::vector<Vector3> sun;
    std::vector<Vector3> sky;
    std::vector<Lamp> lamps;
};

}  // namespace game
