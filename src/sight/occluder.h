#pragma once

#include <array>

#include "engine/maths/maths.h"
#include "engine/render/solid_tree.h"

namespace game {

// A solid without hollows that can't be seen through.
class Occluder {
public:
    // How much smaller an occluder is than its solid, in metres on each side. What it hides from a place is
    // hidden from all places that are no further away than that, too.
    static constexpr float Margin = 0.02f;
    explicit Occluder(const SolidTree::Solid& solid);

    const Box& Bounds() const { return bounds; }
    // Whether it lies between two places.
    bool Cuts(Vector3 from, Vector3 to) const { return Cuts(From(from), From(to)); }
    // Whether it alone hides all of one box from everywhere in the other one.
    bool Hides(const Box& to, const Box& from) const;

private:
    // Points inside have Dot(normal, point) <= distance.
    struct Plane {
        Vector3 normal;
        float distance;
    };
    // The distances of a place from each plane; above 0 outside.
    using Distances = std::array<float, 6>;
    Distances From(Vector3 place) const;
    static bool Cuts(const Distances& from, const Distances& to);

    std::array<Plane, 6> planes;
    Box bounds;
};

// Whether two boxes have more than a hair in common.
bool Overlap(const Box& a, const Box& b);
Box BoxAround(const Box& a, const Box& b);
// A corner of a box by its number, 0 to 7.
Vector3 CornerOf(const Box& box, int number);
// The part of a vector along an axis, 0 to 2.
inline float& Along(Vector3& v, int axis) {
    return axis == 0 ? v.x : axis == 1 ? v.y : v.z;
}
inline float Along(const Vector3& v, int axis) {
    return axis == 0 ? v.x : axis == 1 ? v.y : v.z;
}

}  // namespace game
