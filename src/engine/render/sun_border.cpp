#include "engine/render/sun_border.h"

#include <algorithm>
#include <cmath>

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

}  // namespace

std::vector<float> FindSunBorder(int columns, int rows,
                                 const std::function<SunState(float column, float row)>& stateAt) {
    const int wide = (columns - 1) * pointsPerTexel + 1, high = (rows - 1) * pointsPerTexel + 1;
    constexpr float apart = 1.0f / pointsPerTexel;
    const auto indexOf = [wide](int x, int y) { return size_t(y) * wide + x; };
    std::vector<SunState> asked(size_t(wide) * high);
    ForEachRow(high, [&](int y) {
        for (int x = 0; x < wide; ++x) asked[indexOf(x, y)] = stateAt(float(x) * apart, float(y) * apart);
    });
    std::vector<float> distances(size_t(columns) * rows, 0);
    const size_t sunny = std::count(asked.begin(), asked.end(), SunState::Sun);
    const size_t shaded = std::count(asked.begin(), asked.end(), SunState::Shade);
    if (!sunny || !shaded) {
        std::fill(distances.begin(), distances.end(), sunny ? 1.0f : 0.0f);
        return distances;
    }

    // What most points around are. That changes no straight border.
    std::vector<SunState> states = asked;
    ForEachRow(high, [&](int y) {
        for (int x = 0; x < wide; ++x) {
            if (asked[indexOf(x, y)] == SunState::Hidden) continue;
            int more = 0;
            for (int i = -narrowestShadow; i <= narrowestShadow; ++i) {
                for (int j = -narrowestShadow; j <= narrowestShadow; ++j) {
                    // At edges the surface goes on as it is.
                    const SunState near =
                        asked[indexOf(std::clamp(x + j, 0, wide - 1), std::clamp(y + i, 0, high - 1))];
                    more += near == SunState::Sun ? 1 : near == SunState::Shade ? -1 : 0;
                }
            }
            if (more) states[indexOf(x, y)] = more > 0 ? SunState::Sun : SunState::Shade;
        }
    });

    // Where the border crosses the way from each point to the next one, 0 to 1; below 0 when it doesn't.
    const auto cross = [&](int x, int y, int right, int up) {
        if (x + right >= wide || y + up >= high) return -1.0f;
        const size_t from = indexOf(x, y), to = indexOf(x + right, y + up);
        if (states[from] == states[to] || states[from] == SunState::Hidden || states[to] == SunState::Hidden)
            return -1.0f;
        if (asked[from] != states[from] || asked[to] != states[to]) return 0.5f;
        float low = 0, top = 1;
        for (int step = 0; step < 5; ++step) {
            const float middle = (low + top) / 2;
            const SunState there =
                stateAt((float(x) + middle * float(right)) * apart, (float(y) + middle * float(up)) * apart);
            (there == states[from] ? low : top) = middle;
        }
        return (low + top) / 2;
    };
    std::vector<float> right(states.size()), up(states.size());
    ForEachRow(high, [&](int y) {
        for (int x = 0; x < wide; ++x) {
            right[indexOf(x, y)] = cross(x, y, 1, 0);
            up[indexOf(x, y)] = cross(x, y, 0, 1);
        }
    });

    ForEachRow(rows, [&](int row) {
        for (int column = 0; column < columns; ++column) {
            const int x = column * pointsPerTexel, y = row * pointsPerTexel;
            SunState own = states[indexOf(x, y)];
            float nearest = 2.5f * pointsPerTexel, nearestKnown = borderReach * 2;
            for (int i = std::max(y - borderReach, 0); i <= std::min(y + borderReach, high - 1); ++i) {
                for (int j = std::max(x - borderReach, 0); j <= std::min(x + borderReach, wide - 1); ++j) {
                    const size_t at = indexOf(j, i);
                    const Vector2 place{float(j - x), float(i - y)};
                    // What is hidden is as the point beside it.
                    if (states[indexOf(x, y)] == SunState::Hidden && states[at] != SunState::Hidden &&
                        place.Length() < nearestKnown) {
                        nearestKnown = place.Length();
                        own = states[at];
                    }
                    // The border within the square above and to the right of the point, from side to side.
                    Vector2 ends[4];
                    int count = 0;
                    if (right[at] >= 0) ends[count++] = place + Vector2{right[at], 0};
                    if (up[at] >= 0) ends[count++] = place + Vector2{0, up[at]};
                    if (i + 1 < high && right[at + wide] >= 0)
                        ends[count++] = place + Vector2{right[at + wide], 1};
                    if (j + 1 < wide && up[at + 1] >= 0) ends[count++] = place + Vector2{1, up[at + 1]};
                    if (count == 1) nearest = std::min(nearest, ends[0].Length());
                    for (int end = 0; end + 1 < count; end += 2)
                        nearest = std::min(nearest, DistanceToLine(ends[end], ends[end + 1]));
                }
            }
            const float aside = nearest * apart * 0.2f;
            distances[size_t(row) * columns + column] = 0.5f + (own == SunState::Sun ? aside : -aside);
        }
    });
    return distances;
}

}  // namespace game
