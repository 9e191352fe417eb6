#include "engine/render/sun_border.h"

#include <algorithm>
#include <limits>

#include "engine/base/parallel_for.h"
#include "engine/maths/vector.h"

namespace game {

namespace {

// How many points there are for each texel, in either direction, of which the state is known.
constexpr int pointsPerTexel = 3;
// What is hardly wider than this many of them would be a row of dots, and gets no shadow.
constexpr int narrowestShadow = 2;
// So many points away the border counts no more.
constexpr int borderReach = 8;

// From the origin to the nearest point between two others.
float DistanceToLine(Vector2 from, Vector2 to) {
    const Vector2 way = to - from;
    const float square = way.LengthSquared();
    const float part = square > 0 ? std::clamp(-Vector2::Dot(from, way) / square, 0.0f, 1.0f) : 0;
    return (from + way * part).Length();
}

// Some grounds are as large as all the rest of a level.
void ForEachRow(int count, const std::function<void(int)>& work) {
    if (count > 200) return ParallelFor(count, work);
    for (int i = 0; i < count; ++i) work(i);
}

// The states of a surface on a grid of points that is finer than its texels, and where the border runs between
// them.
class SunGrid {
public:
    using StateAt = std::function<SunState(float column, float row)>;

    SunGrid(int columns, int rows, const StateAt& stateAt)
        : stateAt(stateAt),
          wide((columns - 1) * pointsPerTexel + 1),
          high((rows - 1) * pointsPerTexel + 1),
          asked(size_t(wide) * high) {
        ForEachRow(high, [&](int y) {
            for (int x = 0; x < wide; ++x) asked[IndexOf(x, y)] = StateBetween(float(x), float(y));
        });
    }

    bool Has(SunState state) const { return std::ranges::find(asked, state) != asked.end(); }

    void FindBorder() {
        Smooth();
        right.resize(states.size());
        up.resize(states.size());
        ForEachRow(high, [&](int y) {
            for (int x = 0; x < wide; ++x) {
                right[IndexOf(x, y)] = Cross(x, y, 1, 0);
                up[IndexOf(x, y)] = Cross(x, y, 0, 1);
            }
        });
    }

    // From a texel to the border, in texels; below 0 in the shade. After FindBorder.
    float DistanceFrom(int column, int row) const {
        const int x = column * pointsPerTexel, y = row * pointsPerTexel;
        const bool isHidden = states[IndexOf(x, y)] == SunState::Hidden;
        SunState own = states[IndexOf(x, y)];
        float nearest = 2.5f * pointsPerTexel, nearestKnown = borderReach * 2;
        for (int i = std::max(y - borderReach, 0); i <= std::min(y + borderReach, high - 1); ++i) {
            for (int j = std::max(x - borderReach, 0); j <= std::min(x + borderReach, wide - 1); ++j) {
                const SunState state = states[IndexOf(j, i)];
                const Vector2 place{float(j - x), float(i - y)};
                // What is hidden is as the point beside it.
                if (isHidden && state != SunState::Hidden && place.Length() < nearestKnown) {
                    nearestKnown = place.Length();
                    own = state;
                }
                nearest = std::min(nearest, DistanceWithin(j, i, place));
            }
        }
        return (own == SunState::Sun ? nearest : -nearest) * apart;
    }

private:
    static constexpr float apart = 1.0f / pointsPerTexel;

    size_t IndexOf(int x, int y) const { return size_t(y) * wide + x; }
    SunState StateBetween(float x, float y) const { return stateAt(x * apart, y * apart); }

    // Gives each point the state that most points around have. That changes no straight border.
    void Smooth() {
        states = asked;
        ForEachRow(high, [&](int y) {
            for (int x = 0; x < wide; ++x) {
                if (asked[IndexOf(x, y)] == SunState::Hidden) continue;
                int more = 0;
                for (int i = -narrowestShadow; i <= narrowestShadow; ++i) {
                    for (int j = -narrowestShadow; j <= narrowestShadow; ++j) {
                        // At edges the surface goes on as it is.
                        const SunState near =
                            asked[IndexOf(std::clamp(x + j, 0, wide - 1), std::clamp(y + i, 0, high - 1))];
                        more += near == SunState::Sun ? 1 : near == SunState::Shade ? -1 : 0;
                    }
                }
                if (more) states[IndexOf(x, y)] = more > 0 ? SunState::Sun : SunState::Shade;
            }
        });
    }

    // Where the border crosses the way from a point to the next one, 0 to 1; below 0 when it doesn't.
    float Cross(int x, int y, int toRight, int toTop) const {
        if (x + toRight >= wide || y + toTop >= high) return -1;
        const size_t from = IndexOf(x, y), to = IndexOf(x + toRight, y + toTop);
        if (states[from] == states[to] || states[from] == SunState::Hidden || states[to] == SunState::Hidden)
            return -1;
        if (asked[from] != states[from] || asked[to] != states[to]) return 0.5f;
        float low = 0, top = 1;
        for (int step = 0; step < 5; ++step) {
            const float middle = (low + top) / 2;
            const SunState there =
                StateBetween(float(x) + middle * float(toRight), float(y) + middle * float(toTop));
            (there == states[from] ? low : top) = middle;
        }
        return (low + top) / 2;
    }

    // From the origin to the border within the square above and to the right of a point, which lies at `place`.
    float DistanceWithin(int x, int y, Vector2 place) const {
        const size_t at = IndexOf(x, y);
        Vector2 ends[4];
        int count = 0;
        if (right[at] >= 0) ends[count++] = place + Vector2{right[at], 0};
        if (up[at] >= 0) ends[count++] = place + Vector2{0, up[at]};
        if (y + 1 < high && right[at + wide] >= 0) ends[count++] = place + Vector2{right[at + wide], 1};
        if (x + 1 < wide && up[at + 1] >= 0) ends[count++] = place + Vector2{1, up[at + 1]};
        if (count == 1) return ends[0].Length();
        float nearest = std::numeric_limits<float>::infinity();
        for (int end = 0; end + 1 < count; end += 2)
            nearest = std::min(nearest, DistanceToLine(ends[end], ends[end + 1]));
        return nearest;
    }

    const StateAt& stateAt;
    const int wide, high;
    std::vector<SunState> asked;
    std::vector<SunState> states;
    // From each point to the next one to the right, and to the next one above: Cross.
    std::vector<float> right, up;
};

}  // namespace

std::vector<float> FindSunBorder(int columns, int rows,
                                 const std::function<SunState(float column, float row)>& stateAt) {
    SunGrid grid(columns, rows, stateAt);
    const bool isSunny = grid.Has(SunState::Sun);
    std::vector<float> distances(size_t(columns) * rows, isSunny ? 1.0f : 0.0f);
    if (!isSunny || !grid.Has(SunState::Shade)) return distances;
    grid.FindBorder();
    ForEachRow(rows, [&](int row) {
        for (int column = 0; column < columns; ++column)
            distances[size_t(row) * columns + column] = 0.5f + grid.DistanceFrom(column, row) * 0.2f;
    });
    return distances;
}

}  // namespace game
