#include "engine/render/solid_tree.h"

#include <algorithm>
#include <cmath>

#include "engine/render/bounds.h"

namespace game {

namespace {

// How far a ray goes until it is between two corners; beyond its length when it never is.
struct Line {
    Vector3 from;
    // One divided by the direction.
    Vector3 part;

    float Enter(Vector3 low, Vector3 high, float length) const {
        const float ax = (low.x - from.x) * part.x, bx = (high.x - from.x) * part.x;
        const float ay = (low.y - from.y) * part.y, by = (high.y - from.y) * part.y;
        const float az = (low.z - from.z) * part.z, bz = (high.z - from.z) * part.z;
        const float enter =
            std::max(std::max(std::min(ax, bx), std::min(ay, by)), std::max(std::min(az, bz), 0.0f));
        const float leave =
            std::min(std::min(std::max(ax, bx), std::max(ay, by)), std::min(std::max(az, bz), length));
        return enter <= leave ? enter : length * 2 + 1;
    }
};

Line LineOf(Vector3 from, Vector3 direction) {
    const auto over = [](float way) { return 1 / (std::abs(way) > 1e-9f ? way : 1e-9f); };
    return {from, {over(direction.x), over(direction.y), over(direction.z)}};
}

}  // namespace

Box SolidTree::Solid::Bounds() const {
    const Vector3 widest{std::max(half.x, std::abs(lean.x) + half.x * top.x), half.y,
                         std::max(half.z, std::abs(lean.y) + half.z * top.y)};
    return {centre, TurnedReach(widest, turn)};
}

SolidTree::SolidTree(std::vector<Solid> list) : solids(std::move(list)) {
    if (!solids.empty()) Build(0, int(solids.size()));
    for (const Solid& solid : solids)
        turned.push_back({solid.centre, solid.half, solid.turn.Inverse(), solid.turn == Quaternion(),
                          solid.IsBox(), solid.top, solid.lean});
}

float SolidTree::Turned::Enter(Vector3 from, Vector3 direction, float length) const {
    float enter = 0;
    float leave = length;
    // Where a value that changes evenly on the way isn't above 0.
    const auto below = [&](float start, float change) {
        if (std::abs(change) < 1e-9f) {
            if (start > 0) leave = -1;
        } else if (change > 0) {
            leave = std::min(leave, -start / change);
        } else {
            enter = std::max(enter, -start / change);
        }
    };
    below(from.y - half.y, direction.y);
    below(-from.y - half.y, -direction.y);
    // From 0 at the bottom to 1 at the top.
    const float up = (from.y + half.y) / (half.y * 2), rise = direction.y / (half.y * 2);
    const auto between = [&](float start, float change, float wide, float above, float aside) {
        const float narrower = wide * (1 - above);
        for (const float side : {-1.0f, 1.0f})
            below(side * (start - aside * up) - wide + narrower * up,
                  side * (change - aside * rise) + narrower * rise);
    };
    between(from.x, direction.x, half.x, top.x, lean.x);
    between(from.z, direction.z, half.z, top.y, lean.y);
    return enter <= leave ? enter : length;
}

int SolidTree::Build(int first, int count) {
    const int index = int(nodes.size());
    nodes.emplace_back();
    Vector3 low{1e9f, 1e9f, 1e9f};
    Vector3 high = -low;
    for (int i = first; i < first + count; ++i) {
        const Vector3 from = solids[i].Bounds().Minimum(), to = solids[i].Bounds().Maximum();
        low = {std::min(low.x, from.x), std::min(low.y, from.y), std::min(low.z, from.z)};
        high = {std::max(high.x, to.x), std::max(high.y, to.y), std::max(high.z, to.z)};
    }
    nodes[index].low = low;
    nodes[index].high = high;
    nodes[index].first = first;
    nodes[index].count = count;
    if (count <= 3) return index;
    const Vector3 size = high - low;
    const int axis = size.x > size.y && size.x > size.z ? 0 : size.z > size.y ? 2 : 1;
    const int half = count / 2;
    std::nth_element(
        solids.begin() + first, solids.begin() + first + half, solids.begin() + first + count,
        [axis](const Solid& a, const Solid& b) { return (&a.centre.x)[axis] < (&b.centre.x)[axis]; });
    Build(first, half);
    const int second = Build(first + half, count - half);
    nodes[index].second = second;
    return index;
}

SolidTree::Sight SolidTree::Find(Vector3 from, Vector3 direction, float length, bool any) const {
    if (nodes.empty()) return {length};
    const Line line = LineOf(from, direction);
    float nearest = length;
    const Solid* found = nullptr;
    int open[64];
    int depth = 0;
    open[depth++] = 0;
    while (depth > 0) {
        const int index = open[--depth];
        const Node& node = nodes[index];
        if (line.Enter(node.low, node.high, nearest) > nearest) continue;
        if (node.second >= 0) {
            open[depth++] = node.second;
            open[depth++] = index + 1;
            continue;
        }
        for (int i = node.first; i < node.first + node.count; ++i) {
            const Turned& solid = turned[i];
            if (!solid.isBox) {
                const float distance =
                    solid.Enter(solid.back * (from - solid.centre), solid.back * direction, nearest);
                if (distance >= nearest) continue;
                nearest = distance;
                found = &solids[i];
                if (any) return {nearest, found};
                continue;
            }
            const Line own = solid.isStraight
                                 ? Line{from - solid.centre, line.part}
                                 : LineOf(solid.back * (from - solid.centre), solid.back * direction);
            const float distance = own.Enter(-solid.half, solid.half, nearest);
            if (distance >= nearest) continue;
            nearest = distance;
            found = &solids[i];
            if (any) return {nearest, found};
        }
    }
    return {nearest, found};
}

bool SolidTree::Contains(Vector3 point) const {
    return Blocks(point, Vector3::Up, 1e-5f);
}

bool SolidTree::IsWithin(Vector3 point) const {
    if (nodes.empty()) return true;
    const Vector3 low = nodes[0].low;
    const Vector3 high = nodes[0].high;
    return point.x > low.x && point.x < high.x && point.y > low.y && point.y < high.y && point.z > low.z &&
           point.z < high.z;
}

}  // namespace game
