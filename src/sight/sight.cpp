/*
 * Decides which solids are big enough to block sight and uses them to prove that one box can't be
 * seen from another. The constructor filters the solids, remembers unturned boxes as houses too,
 * and at its end joins houses into rows. A caller gets the occluders for a viewer's box from
 * Around and hands them to IsHidden, which halves the boxes until one occluder alone hides each
 * pair or the proof fails.
 */
#include "sight/sight.h"

#include <algorithm>

namespace game {

namespace {

// Metres: what is lower or thinner hides little.
constexpr float leastHeight = 2, leastLength = 2.5f, leastDepth = 0.4f;
// How far houses go on below the floor.
constexpr float depth = 1;
// A larger level would take too long.
constexpr size_t mostRows = 2000;

bool Contains(const Box& outer, const Box& inner) {
    const Vector3 a = outer.Minimum(), b = outer.Maximum(), c = inner.Minimum(), d = inner.Maximum();
    return a.x <= c.x && a.y <= c.y && a.z <= c.z && b.x >= d.x && b.y >= d.y && b.z >= d.z;
}

// The longest box along an axis within two that touch there; empty when they don't.
Box Joined(const Box& a, const Box& b, int along) {
    // Spans both boxes along the axis but keeps only what they share on the other two, so the row
    // has no holes. Houses from x -6 to 0 and 0 to 6 give -6 to 6.
    Vector3 low, high;
    for (int axis = 0; axis < 3; ++axis) {
        const float lowA = Along(a.Minimum(), axis), lowB = Along(b.Minimum(), axis);
        const float highA = Along(a.Maximum(), axis), highB = Along(b.Maximum(), axis);
        const float lower = std::min(lowA, lowB), higher = std::max(lowA, lowB);
        const float first = std::min(highA, highB), last = std::max(highA, highB);
        // A gap of up to 1 mm still counts as touching; across the row, 0.4 m must be shared.
        if (first - higher < (axis == along ? -0.001f : leastDepth)) return {};
        Along(low, axis) = axis == along ? lower : higher;
        Along(high, axis) = axis == along ? last : first;
    }
    return {(low + high) / 2, (high - low) / 2};
}

}  // namespace

Sight::Sight(const std::vector<SolidTree::Solid>& solids, const Box& space) {
    const float floor = space.Minimum().y;
    for (SolidTree::Solid solid : solids) {
        const Vector3 size = solid.half * 2;
        if (size.y < leastHeight || std::max(size.x, size.z) < leastLength ||
            std::min(size.x, size.z) < leastDepth)
            continue;
        const bool isHouse = solid.IsBox() && solid.turn == Quaternion();
        // The top stays and the bottom sinks by 1 m: centre 2.5 and half 2.5 become 2 and 3.
        // Otherwise the occluder's Margin would leave a slit above the floor.
        if (isHouse && solid.centre.y - solid.half.y <= floor) {
            // Nobody looks through the ground below it.
            solid.centre.y -= depth / 2;
            solid.half.y += depth / 2;
        }
        const Occluder occluder(solid);
        if (!Overlap(occluder.Bounds(), space)) continue;
        occluders.push_back(occluder);
        if (isHouse) houses.push_back({solid.centre, solid.half});
    }
    AddRows();
}

void Sight::AddRows() {
    std::vector<Box> all = houses;
    // The list grows during the walk, so rows are joined again: three houses in line give pairs
    // first, then one row of three.
    for (size_t i = 0; i < all.size() && all.size() < mostRows; ++i) {
        for (size_t j = 0; j < i; ++j) {
            for (int axis = 0; axis < 3; ++axis) {
                const Box row = Joined(all[i], all[j], axis);
                // A row within a known box would hide nothing more; this also keeps out
                // duplicates.
                if (row.halfSize == Vector3{} ||
                    std::ranges::any_of(all, [&](const Box& known) { return Contains(known, row); }))
                    continue;
                all.push_back(row);
                occluders.emplace_back(SolidTree::Solid{row.centre, row.halfSize, Quaternion()});
            }
        }
    }
}

std::vector<const Occluder*> Sight::Around(const Box& from) const {
    std::vector<const Occluder*> around;
    for (const Occluder& occluder : occluders) {
        // These pointers lead into this object's own list and mustn't outlive it.
        if (!Overlap(occluder.Bounds(), from)) around.push_back(&occluder);
    }
    return around;
}

bool Sight::IsHidden(const Box& to, const Box& from, const std::vector<const Occluder*>& around, int halves) {
    const Box between = BoxAround(from, to);
    std::vector<const Occluder*> left;
    bool isCut = false;
    for (const Occluder* occluder : around) {
        if (!Overlap(occluder->Bounds(), between)) continue;
        left.push_back(occluder);
        if (!occluder->Cuts(from.centre, to.centre)) continue;
        if (occluder->Hides(to, from)) return true;
        isCut = true;
    }
    // The centres belong to the boxes, so if nothing cuts the line between them, no halving can
    // bring a proof.
    if (!isCut || halves == 0) return false;
    // The longer one is cut along its longest side.
    const auto longest = [](const Box& box) {
        const Vector3 size = box.halfSize;
        return size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    };
    const int axisFrom = longest(from), axisTo = longest(to);
    const bool cutsFrom = Along(from.halfSize, axisFrom) > Along(to.halfSize, axisTo);
    Box half = cutsFrom ? from : to;
    const int axis = cutsFrom ? axisFrom : axisTo;
    // A half size of 2 around 0 becomes 1, with centres at -1 and then, 2 further on, at 1.
    const float quarter = Along(half.halfSize, axis) /= 2;
    for (const float way : {-quarter, quarter * 2}) {
        Along(half.centre, axis) += way;
        // Both halves must be hidden, but different occluders may do it.
        if (!IsHidden(cutsFrom ? to : half, cutsFrom ? half : from, left, halves - 1)) return false;
    }
    return true;
}

}  // namespace game
