#include "sight/occluder.h"

#include <algorithm>
#include <cmath>

namespace game {

bool Overlap(const Box& a, const Box& b) {
    constexpr float hair = 0.005f;
    const Vector3 way = a.centre - b.centre;
    const Vector3 reach = a.halfSize + b.halfSize;
    return std::abs(way.x) < reach.x - hair && std::abs(way.y) < reach.y - hair &&
           std::abs(way.z) < reach.z - hair;
}

Box BoxAround(const Box& a, const Box& b) {
    Box both = a;
    both.Include(b.Minimum());
    both.Include(b.Maximum());
    return both;
}

Vector3 CornerOf(const Box& box, int number) {
    const Vector3 half = box.halfSize;
    return box.centre + Vector3{number & 1 ? half.x : -half.x, number & 2 ? half.y : -half.y,
                                number & 4 ? half.z : -half.z};
}

Occluder::Occluder(const SolidTree::Solid& solid) {
    std::array<Vector3, 8> corners;
    Vector3 middle;
    for (int i = 0; i < 8; ++i) {
        Vector3 at = CornerOf({{}, solid.half}, i);
        if (i & 2) {
            at.x = at.x * solid.top.x + solid.lean.x;
            at.z = at.z * solid.top.y + solid.lean.y;
        }
        corners[i] = solid.centre + solid.turn * at;
        middle += corners[i] / 8;
    }
    bounds = {corners[0], {}};
    for (const Vector3 corner : corners) bounds.Include(corner);
    // The corners of each side, in order around it.
    constexpr int sides[6][4] = {{0, 2, 6, 4}, {1, 3, 7, 5}, {0, 1, 5, 4},
                                 {2, 3, 7, 6}, {0, 1, 3, 2}, {4, 5, 7, 6}};
    for (int side = 0; side < 6; ++side) {
        const auto corner = [&](int i) { return corners[sides[side][i]]; };
        Vector3 normal = Vector3::Cross(corner(2) - corner(0), corner(3) - corner(1)).Normalized();
        if (Vector3::Dot(normal, middle - corner(0)) > 0) normal = -normal;
        float distance = Vector3::Dot(normal, corner(0));
        for (int i = 1; i < 4; ++i) distance = std::min(distance, Vector3::Dot(normal, corner(i)));
        planes[side] = {normal, distance - Margin};
    }
}

Occluder::Distances Occluder::From(Vector3 place) const {
    Distances distances;
    for (size_t i = 0; i < planes.size(); ++i)
        distances[i] = Vector3::Dot(planes[i].normal, place) - planes[i].distance;
    return distances;
}

bool Occluder::Cuts(const Distances& from, const Distances& to) {
    // The part of the way that is inside of all planes.
    float enter = 0, leave = 1;
    for (size_t i = 0; i < from.size(); ++i) {
        const float a = from[i], b = to[i];
        if (a > 0 && b > 0) return false;
        if (a > 0) enter = std::max(enter, a / (a - b));
        if (b > 0) leave = std::min(leave, a / (a - b));
    }
    return enter < leave;
}

// What a solid without hollows hides from one place has none either. So if each corner is hidden from each,
// all that lies between the corners is.
bool Occluder::Hides(const Box& to, const Box& from) const {
    std::array<Distances, 8> ends;
    for (int i = 0; i < 8; ++i) ends[i] = From(CornerOf(to, i));
    for (int i = 0; i < 8; ++i) {
        const Distances start = From(CornerOf(from, i));
        if (!std::ranges::all_of(ends, [&](const Distances& end) { return Cuts(start, end); })) return false;
    }
    return true;
}

}  // namespace game
