#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>

#include "engine/base/parallel_for.h"
#include "engine/render/shape_builder.h"

namespace game {

namespace {

using Rod = ShapePart::Rod;

// From the nearest place in the middle of a rod to this one, and how far that is outside of the rod's own surface.
struct Gap {
    Vector3 way;
    float length;
    float away;

    Gap(const Rod& rod, Vector3 place) {
        const Vector3 whole = rod.to - rod.from;
        const float along = std::clamp(
            Vector3::Dot(place - rod.from, whole) / std::max(Vector3::Dot(whole, whole), 1e-12f), 0.0f, 1.0f);
        way = place - rod.from - whole * along;
        length = std::sqrt(Vector3::Dot(way, way));
        away = length - (rod.radius.x + (rod.radius.y - rod.radius.x) * along);
    }
};

// The skin around rods: where Distance is 0.
class Skin {
public:
    static constexpr float Reach = 8;

    explicit Skin(const ShapePart& part) : rods(part.rods), softness(std::max(part.bevel, 1e-4f)) {}

    // From now on only places in this box are asked for: rods that can't be felt there are left out.
    void Enter(Vector3 low, Vector3 high) {
        near.clear();
        for (const Rod& rod : rods) {
            const float reach = std::max(rod.radius.x, rod.radius.y) + softness * Reach;
            const auto apart = [&](float a, float b, float from, float to) {
                return std::max(a, b) + reach < from || std::min(a, b) - reach > to;
            };
            if (apart(rod.from.x, rod.to.x, low.x, high.x) || apart(rod.from.y, rod.to.y, low.y, high.y) ||
                apart(rod.from.z, rod.to.z, low.z, high.z))
                continue;
            near.push_back(&rod);
        }
    }

    // About how far a place is outside, up to so many times the softness. Fingers never grow together: only the
    // nearest one counts, with the palm.
    float Distance(Vector3 place) const {
        const PerGroup sums = Sums(place);
        const float most = sums[0] + *std::max_element(sums.begin() + 1, sums.end());
        return -softness * std::log(std::max(most, std::exp(-Reach)));
    }

    // Away from the flesh of a place's group and of the palm.
    Vector3 Outward(Vector3 place, int group) const {
        Vector3 sum;
        for (const Rod* rod : near) {
            if (rod->group != 0 && rod->group != group) continue;
            const Gap gap(*rod, place);
            if (gap.away < softness * Reach)
                sum += gap.way * (std::exp(-gap.away / softness) / std::max(gap.length, 1e-6f));
        }
        return sum.Normalized();
    }

    // The group that a place belongs to besides the palm.
    int Group(Vector3 place) const {
        const PerGroup sums = Sums(place);
        return int(std::max_element(sums.begin() + 1, sums.end()) - sums.begin());
    }

    // How much light a place gets: fingers beside each other shade the sides between them.
    float Light(Vector3 place, int group) const {
        constexpr float reach = 0.006f, darkest = 0.5f;
        float least = 1;
        for (const Rod* rod : near) {
            if (rod->group != 0 && rod->group != group) least = std::min(least, Gap(*rod, place).away);
        }
        return 1 - darkest * std::exp(-std::max(least, 0.0f) / reach);
    }

    // The rod that a place of the skin lies on.
    const Rod& Nearest(Vector3 place, int group) const {
        const Rod* nearest = nullptr;
        float least = 1;
        for (const Rod* rod : near) {
            if (rod->group != 0 && rod->group != group) continue;
            const float away = Gap(*rod, place).away;
            if (away >= least) continue;
            least = away;
            nearest = rod;
        }
        return *nearest;
    }

    // The bones that a place of the skin follows, by their names' numbers: the nearer the more.
    Mesh::Carriers CarriersOf(Vector3 place, int group, const std::map<std::string, uint8_t>& bones) const {
        std::map<uint8_t, float> shares;
        for (const Rod* rod : near) {
            if (rod->group != 0 && rod->group != group) continue;
            float& share = shares[bones.at(rod->bone)];
            share = std::max(share, std::exp(-Gap(*rod, place).away / 0.0022f));
        }
        std::vector<std::pair<float, uint8_t>> most;
        for (const auto& [bone, share] : shares) most.emplace_back(share, bone);
        std::sort(most.rbegin(), most.rend());
        most.resize(std::min<size_t>(most.size(), 4));
        float sum = 0;
        for (const auto& [share, bone] : most) sum += share;
        Mesh::Carriers carriers{};
        int left = 255;
        for (size_t i = most.size(); i-- > 0;) {
            const int share = i == 0 ? left : int(std::lround(most[i].first / sum * 255));
            carriers.bones[i] = most[i].second;
            carriers.shares[i] = uint8_t(share);
            left -= share;
        }
        return carriers;
    }

private:
    // The palm and five fingers, with room to spare.
    using PerGroup = std::array<float, 8>;

    PerGroup Sums(Vector3 place) const {
        PerGroup sums{};
        for (const Rod* rod : near) {
            const float away = Gap(*rod, place).away;
            if (away < softness * Reach) sums[size_t(rod->group) % sums.size()] += std::exp(-away / softness);
        }
        return sums;
    }

    const std::vector<Rod>& rods;
    const float softness;
    std::vector<const Rod*> near;
};

// Places on a grid around the flesh, each inside or outside of its skin; those at its rim are outside.
class SkinGrid {
public:
    SkinGrid(const ShapePart& flesh, Vector3 cell) : cell(cell) {
        Vector3 high = low = flesh.rods[0].from;
        for (const Rod& rod : flesh.rods) {
            const float wide = std::max(rod.radius.x, rod.radius.y) + flesh.bevel * 2;
            for (const Vector3 end : {rod.from, rod.to}) {
                low = {std::min(low.x, end.x - wide), std::min(low.y, end.y - wide),
                       std::min(low.z, end.z - wide)};
                high = {std::max(high.x, end.x + wide), std::max(high.y, end.y + wide),
                        std::max(high.z, end.z + wide)};
            }
        }
        count = {int((high.x - low.x) / cell.x) + 3, int((high.y - low.y) / cell.y) + 3,
                 int((high.z - low.z) / cell.z) + 3};
        stride = {1, count[0], count[0] * count[1]};
        distances.resize(size_t(stride[2] * count[2]));
        // This takes the longest, so all threads share it.
        ParallelFor(count[2], [&](int z) { Measure(flesh, z); });
    }

    const std::array<int, 3>& Count() const { return count; }
    size_t Size() const { return distances.size(); }
    int Index(int x, int y, int z) const { return x + y * stride[1] + z * stride[2]; }
    // How far the next place along an axis is in the list.
    int Stride(size_t axis) const { return stride[axis]; }
    bool IsInside(int index) const { return distances[size_t(index)] < 0; }
    Vector3 At(int x, int y, int z) const {
        return low + cell * Vector3{float(x - 1), float(y - 1), float(z - 1)};
    }

    // The middle of where a cell's edges come through the skin; none for a cell without skin.
    std::optional<Vector3> Crossing(int x, int y, int z) const {
        Vector3 sum;
        int crossings = 0;
        for (size_t axis = 0; axis < 3; ++axis) {
            const size_t u = (axis + 1) % 3, v = (axis + 2) % 3;
            for (int edge = 0; edge < 4; ++edge) {
                std::array<int, 3> from{x, y, z};
                from[u] += edge & 1;
                from[v] += edge >> 1;
                const int start = Index(from[0], from[1], from[2]);
                const float a = distances[size_t(start)], b = distances[size_t(start + stride[axis])];
                if ((a < 0) == (b < 0)) continue;
                const Vector3 one = At(from[0], from[1], from[2]);
                ++from[axis];
                sum += one + (At(from[0], from[1], from[2]) - one) * (a / (a - b));
                ++crossings;
            }
        }
        if (crossings == 0) return std::nullopt;
        return sum / float(crossings);
    }

private:
    void Measure(const ShapePart& flesh, int z) {
        Skin skin(flesh);
        for (int y = 0; y < count[1]; ++y) {
            skin.Enter(At(0, y, z), At(count[0], y, z));
            for (int x = 0; x < count[0];) {
                // Where the skin is further away than the next places, they are on the same side.
                const float away = skin.Distance(At(x, y, z));
                const float sure = std::abs(away) - flesh.bevel * 2 - std::max({cell.x, cell.y, cell.z});
                const int alike = std::clamp(int(sure / cell.x) + 1, 1, count[0] - x);
                std::fill_n(distances.begin() + Index(x, y, z), alike, away);
                x += alike;
            }
        }
    }

    const Vector3 cell;
    Vector3 low;
    std::array<int, 3> count, stride;
    std::vector<float> distances;
};

}  // namespace

// Finds the surface of a signed distance field (naive surface nets): each cell through which the skin goes has
// one corner of it, and around each edge that comes through the skin lie four such cells.
void ShapeBuilder::AddFlesh(const ShapePart& flesh) {
    if (flesh.rods.empty()) return;
    std::map<std::string, uint8_t> bones;
    for (const Rod& rod : flesh.rods) {
        if (rig && !bones.contains(rod.bone)) bones[rod.bone] = CarriedBy(rod.bone, "", 0).bones[0];
    }
    Skin skin(flesh);
    const auto add = [&](Vector3 middle) {
        const int group = skin.Group(middle);
        const Vector3 outward = skin.Outward(middle, group);
        // The middle lies a little below a round skin.
        const Vector3 place = middle - outward * skin.Distance(middle);
        if (rig) carrier = skin.CarriersOf(place, group, bones);
        const int32_t corner = Vertex(place, outward);
        const Rod& rod = skin.Nearest(place, group);
        const float light = skin.Light(place, group);
        colours.back() = (rod.colour * Colour{light, light, light, 1}).WithAlpha(rod.pattern);
        finishes.back() = {0, rod.polish};
        // Cloth lies slanting on it, so that no side is streaked. It is finer than that of clothes.
        coordinates.back() = Vector2{place.y + place.x * 0.6f, place.z + place.x * 0.6f} * 6;
        return corner;
    };

    const SkinGrid grid(flesh, flesh.size * (level >= 2 ? 2.0f : 1.0f));
    const std::array<int, 3>& count = grid.Count();
    std::vector<int32_t> corners(grid.Size(), -1);
    for (int z = 0; z + 1 < count[2]; ++z) {
        for (int y = 0; y + 1 < count[1]; ++y) {
            skin.Enter(grid.At(0, y, z), grid.At(count[0], y + 1, z + 1));
            for (int x = 0; x + 1 < count[0]; ++x) {
                if (const std::optional<Vector3> middle = grid.Crossing(x, y, z))
                    corners[size_t(grid.Index(x, y, z))] = add(*middle);
            }
        }
    }

    for (int z = 1; z + 1 < count[2]; ++z) {
        for (int y = 1; y + 1 < count[1]; ++y) {
            for (int x = 1; x + 1 < count[0]; ++x) {
                const int first = grid.Index(x, y, z);
                for (size_t axis = 0; axis < 3; ++axis) {
                    const int u = grid.Stride((axis + 1) % 3), v = grid.Stride((axis + 2) % 3);
                    const bool inside = grid.IsInside(first);
                    if (inside == grid.IsInside(first + grid.Stride(axis))) continue;
                    const int32_t a = corners[size_t(first)], b = corners[size_t(first - u)],
                                  c = corners[size_t(first - u - v)], d = corners[size_t(first - v)];
                    if (inside) {
                        Quad(a, b, c, d);
                    } else {
                        Quad(a, d, c, b);
                    }
                }
            }
        }
    }
}

}  // namespace game
