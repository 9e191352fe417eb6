#include "sight/level_division.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <random>

#include "engine/base/parallel_for.h"
#include "engine/objects/object.h"

namespace game {

namespace {

// What a call to the device costs, in triangles.
constexpr double callCost = 1500;
constexpr size_t viewCount = 250;
// Metres; walls of houses are borders between cells as well.
constexpr float largestCell = 2;
// Above the floor: up to the first, people walk; up to the second, they jump or stand on something. The few
// who are higher see all.
constexpr float layers[] = {0, 2, 3.3f};
constexpr float eyeHeight = 1.65f, highestFloor = 1.3f;
// How often a box is cut into halves to prove that it is hidden.
constexpr int halvesToProve = 6;
// Things whose middles lie in the same cube of this width are looked at together, at first.
constexpr float nearness = 3;
// Small things reach no further than this from their middle. They are seen or hidden along with the small
// ones around them.
constexpr float small = 0.6f;
constexpr size_t mostAreas = 60;

// Random numbers that are the same on all platforms.
class Chance {
public:
    float Between(float low, float high) { return Lerp(low, high, float(numbers() & 0xFFFF) / 65535); }

private:
    std::mt19937 numbers{4};
};

std::vector<float> Borders(float low, float high, const std::vector<Box>& houses, int axis) {
    std::vector<float> walls{low, high};
    for (const Box& house : houses) {
        for (const float wall : {Along(house.Minimum(), axis), Along(house.Maximum(), axis)}) {
            if (wall > low && wall < high) walls.push_back(wall);
        }
    }
    std::ranges::sort(walls);
    std::vector<float> borders{low};
    for (const float wall : walls) {
        const float from = borders.back();
        if (wall - from < 0.01f) continue;
        const int count = int(std::ceil((wall - from) / largestCell));
        for (int i = 1; i <= count; ++i) borders.push_back(Lerp(from, wall, float(i) / float(count)));
    }
    return borders;
}

void AddTo(std::vector<char>& all, const std::vector<char>& more) {
    for (size_t i = 0; i < all.size(); ++i) all[i] |= more[i];
}

}  // namespace

struct LevelDivision::Group {
    std::vector<int> things;
    Box box;
    int triangles = 0;
    // Whether each view shows the group.
    std::vector<char> seen;
    int views = 0;
    // The group with which this one goes best, and how much that saves.
    int best = -1;
    double gain = 0;

    double Cost() const { return views * (triangles + callCost); }
    void Add(const Group& other) {
        things.insert(things.end(), other.things.begin(), other.things.end());
        box = BoxAround(box, other.box);
        triangles += other.triangles;
        AddTo(seen, other.seen);
    }
};

LevelDivision::LevelDivision(const std::vector<SolidTree::Solid>& solids, std::vector<Thing> things,
                             const Box& space)
    : tree(solids), sight(solids, space), things(std::move(things)) {
    MakeCells(space);
    FindSeen();
    TakeViews(space);
    MakeParts();
    MakeAreas();
    rest = FindRest(space);
}

void LevelDivision::MakeCells(const Box& space) {
    const Vector3 low = space.Minimum(), high = space.Maximum();
    const std::vector<float> xs = Borders(low.x, high.x, sight.Houses(), 0);
    const std::vector<float> zs = Borders(low.z, high.z, sight.Houses(), 2);
    for (int y = 0; y + 1 < int(std::size(layers)); ++y) {
        for (int x = 0; x + 1 < int(xs.size()); ++x) {
            for (int z = 0; z + 1 < int(zs.size()); ++z) {
                Box box{{xs[x], low.y + layers[y], zs[z]}, {}};
                box.Include({xs[x + 1], low.y + layers[y + 1], zs[z + 1]});
                const bool isInside = std::ranges::any_of(
                    sight.Houses(), [&](const Box& house) { return house.Contains(box.centre); });
                (isInside ? walled : cells).push_back({box, {y, x, z}, {}});
            }
        }
    }
}

std::vector<Box> LevelDivision::FindRest(const Box& space) const {
    std::vector<const Cell*> inside;
    for (const Cell& cell : walled) inside.push_back(&cell);
    std::vector<Box> boxes = JoinCells(inside);
    // All around the air in which the cells are.
    constexpr float far = 500;
    const Vector3 low = space.Minimum(),
                  high = {space.Maximum().x, low.y + *std::rbegin(layers), space.Maximum().z};
    const auto add = [&](Vector3 from, Vector3 to) { boxes.push_back({(from + to) / 2, (to - from) / 2}); };
    add({-far, high.y, -far}, {far, far, far});
    add({-far, -far, -far}, {far, low.y, far});
    add({-far, low.y, -far}, {low.x, high.y, far});
    add({high.x, low.y, -far}, {far, high.y, far});
    add({low.x, low.y, -far}, {high.x, high.y, low.z});
    add({low.x, low.y, high.z}, {high.x, high.y, far});
    return boxes;
}

void LevelDivision::FindSeen() {
    // Most are hidden along with what is around them.
    const auto isSmall = [](const Thing& thing) {
        const Vector3& half = thing.box.halfSize;
        return std::max({half.x, half.y, half.z}) < small;
    };
    const std::map<Place, Group> smallOnes = GroupNeighbours(isSmall);
    const std::map<Place, Group> largeOnes = GroupNeighbours(std::not_fn(isSmall));
    ParallelFor(int(cells.size()), [&, this](int i) {
        Cell& cell = cells[i];
        Chance chance;
        const auto placeIn = [&](const Box& box) {
            const Vector3 low = box.Minimum(), high = box.Maximum();
            return Vector3{chance.Between(low.x, high.x), chance.Between(low.y, high.y),
                           chance.Between(low.z, high.z)};
        };
        std::vector<Vector3> eyes;
        for (int j = 0; j < 12; ++j) {
            const Vector3 eye = placeIn(cell.box);
            if (!tree.Contains(eye)) eyes.push_back(eye);
        }
        // A look tells of most things that they are seen, which saves the search for a proof that they
        // aren't.
        const auto isSeenFrom = [&](Vector3 eye, const Box& thing) {
            const Vector3 way = placeIn(thing) - eye;
            const float length = way.Length();
            const float free = tree.Look(eye, way / length, length).distance + 0.002f;
            return free >= length || thing.Contains(eye + way / length * free);
        };
        const std::vector<const Occluder*> around = sight.Around(cell.box);
        const auto isSeen = [&](const Box& box) {
            return std::ranges::any_of(eyes, [&](Vector3 eye) { return isSeenFrom(eye, box); }) ||
                   !Sight::IsHidden(box, cell.box, around, halvesToProve);
        };
        cell.seen.resize(things.size());
        for (const auto& [place, near] : smallOnes) {
            const char seen = isSeen(near.box);
            for (const int thing : near.things) cell.seen[thing] = seen;
        }
        for (const auto& [place, near] : largeOnes) {
            if (!isSeen(near.box)) continue;
            for (const int thing : near.things) cell.seen[thing] = isSeen(things[thing].box);
        }
    });
}

void LevelDivision::TakeViews(const Box& space) {
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    const Vector3 low = space.Minimum(), high = space.Maximum();
    Chance chance;
    while (views.size() < viewCount) {
        const Vector3 above{chance.Between(low.x, high.x), low.y + 2.8f, chance.Between(low.z, high.z)};
        const Vector3 angles{chance.Between(-5, 10), chance.Between(0, 360), 0};
        const Vector3 floor = above - Vector3::Up * tree.Look(above, -Vector3::Up, 5).distance;
        const Vector3 eye = floor + Vector3::Up * eyeHeight;
        if (floor.y > low.y + highestFloor || tree.Contains(above) || tree.Contains(eye)) continue;
        const auto cell =
            std::ranges::find_if(cells, [&](const Cell& each) { return each.box.Contains(eye); });
        if (cell == cells.end()) continue;
        ++cell->views;
        camera->GetObject().SetPosition(eye);
        camera->GetObject().SetAngles(angles);
        views.push_back({&*cell, camera->GetFrustum()});
    }
}

std::map<LevelDivision::Place, LevelDivision::Group> LevelDivision::GroupNeighbours(
    const std::function<bool(const Thing&)>& counts) const {
    std::map<Place, Group> groups;
    for (int i = 0; i < int(things.size()); ++i) {
        if (!counts(things[i])) continue;
        const Vector3 at = things[i].box.centre / nearness;
        const Place place{int(std::floor(at.x)), int(std::floor(at.y)), int(std::floor(at.z))};
        groups.try_emplace(place, Group{{}, things[i].box})
            .first->second.Add({{i}, things[i].box, things[i].triangles});
    }
    return groups;
}

int LevelDivision::CountViews(const Group& a, const Group* b) const {
    const Box box = b ? BoxAround(a.box, b->box) : a.box;
    int count = 0;
    for (size_t i = 0; i < views.size(); ++i)
        count += (a.seen[i] || (b && b->seen[i])) && views[i].frustum.Touches(box);
    return count;
}

std::vector<LevelDivision::Group> LevelDivision::GroupThings(int kind) const {
    std::vector<Group> groups;
    for (auto& [place, group] : GroupNeighbours([kind](const Thing& thing) { return thing.kind == kind; })) {
        for (const View& view : views) {
            group.seen.push_back(
                std::ranges::any_of(group.things, [&](int i) { return view.cell->seen[i]; }));
        }
        group.views = CountViews(group, nullptr);
        groups.push_back(std::move(group));
    }
    const auto findBest = [&](int i) {
        Group& group = groups[i];
        group.best = -1;
        for (int j = 0; j < int(groups.size()); ++j) {
            if (j == i) continue;
            const Group& other = groups[j];
            const double cost = CountViews(group, &other) * (group.triangles + other.triangles + callCost);
            const double gain = group.Cost() + other.Cost() - cost;
            if (group.best < 0 || gain > group.gain) {
                group.gain = gain;
                group.best = j;
            }
        }
    };
    ParallelFor(int(groups.size()), findBest);
    while (groups.size() > 1) {
        const auto next = std::ranges::max_element(groups, {}, &Group::gain);
        if (next->gain < 0) break;
        const int first = int(next - groups.begin()), second = next->best, last = int(groups.size()) - 1;
        groups[first].Add(groups[second]);
        groups[first].views = CountViews(groups[first], nullptr);
        std::vector<int> open{first == last ? second : first};
        groups[second] = std::move(groups[last]);
        groups.pop_back();
        for (int i = 0; i < last; ++i) {
            if (i == open[0]) continue;
            int& best = groups[i].best;
            if (best == first || best == second) {
                open.push_back(i);
            } else if (best == last) {
                best = second;
            }
        }
        ParallelFor(int(open.size()), [&](int i) { findBest(open[i]); });
    }
    return groups;
}

void LevelDivision::MakeParts() {
    std::vector<const std::vector<int>*> together(things.size());
    std::map<int, std::vector<Group>> groups;
    for (const Thing& thing : things) {
        if (thing.kind == Alone || groups.contains(thing.kind)) continue;
        for (const Group& group : groups[thing.kind] = GroupThings(thing.kind)) {
            for (const int i : group.things) together[i] = &group.things;
        }
    }
    // In the order of their first things.
    int count = 0;
    parts.assign(things.size(), -1);
    for (size_t i = 0; i < things.size(); ++i) {
        if (parts[i] >= 0) continue;
        parts[i] = count;
        if (together[i]) {
            for (const int other : *together[i]) parts[other] = count;
        }
        ++count;
    }
    for (Cell& cell : cells) {
        std::vector<char> seen(count);
        for (size_t i = 0; i < things.size(); ++i) seen[parts[i]] |= cell.seen[i];
        cell.seen = std::move(seen);
    }
}

// An area that is being made.
struct LevelDivision::Draft {
    std::vector<const Cell*> cells;
    // Whether each part is seen from there.
    std::vector<char> seen;
    // How much players are there.
    double weight = 0;
};

void LevelDivision::MakeAreas() {
    std::vector<Draft> drafts = DraftAreas();
    JoinDrafts(drafts);
    for (const Draft& draft : drafts) {
        Area area{JoinCells(draft.cells), {}};
        for (size_t i = 0; i < draft.seen.size(); ++i) {
            if (draft.seen[i]) area.parts.push_back(int(i));
        }
        areas.push_back(std::move(area));
    }
}

std::vector<LevelDivision::Draft> LevelDivision::DraftAreas() const {
    std::map<std::vector<char>, Draft> alike;
    for (const Cell& cell : cells) {
        Draft& draft = alike[cell.seen];
        draft.cells.push_back(&cell);
        draft.seen = cell.seen;
        // Few are where no view was taken.
        draft.weight += cell.views + 0.1;
    }
    std::vector<Draft> drafts;
    for (auto& [seen, draft] : alike) drafts.push_back(std::move(draft));
    return drafts;
}

void LevelDivision::JoinDrafts(std::vector<Draft>& drafts) const {
    std::vector<double> costs(cells[0].seen.size());
    for (size_t i = 0; i < things.size(); ++i) costs[parts[i]] += things[i].triangles;
    // What it costs more when both show all that is seen from either.
    const auto loss = [&](const Draft& a, const Draft& b) {
        double sum = 0;
        for (size_t i = 0; i < costs.size(); ++i)
            sum += a.seen[i] == b.seen[i] ? 0 : (a.seen[i] ? b.weight : a.weight) * (costs[i] + callCost);
        return sum;
    };
    std::vector<std::vector<double>> losses(drafts.size(), std::vector<double>(drafts.size()));
    ParallelFor(int(drafts.size()), [&](int i) {
        for (size_t j = 0; j < drafts.size(); ++j) losses[i][j] = loss(drafts[i], drafts[j]);
    });
    constexpr double never = std::numeric_limits<double>::infinity();
    for (size_t i = 0; i < drafts.size(); ++i) losses[i][i] = never;
    // For each the later one with which it loses least; itself when there is none.
    std::vector<size_t> nearest(drafts.size());
    const auto findNearest = [&](size_t i) {
        nearest[i] = i;
        for (size_t j = i + 1; j < drafts.size(); ++j) {
            if (losses[i][j] < losses[i][nearest[i]]) nearest[i] = j;
        }
    };
    for (size_t i = 0; i < drafts.size(); ++i) findNearest(i);
    for (size_t left = drafts.size(); left > mostAreas; --left) {
        size_t first = 0;
        for (size_t i = 1; i < drafts.size(); ++i) {
            if (losses[i][nearest[i]] < losses[first][nearest[first]]) first = i;
        }
        const size_t second = nearest[first];
        Draft& both = drafts[first];
        both.cells.insert(both.cells.end(), drafts[second].cells.begin(), drafts[second].cells.end());
        both.weight += drafts[second].weight;
        AddTo(both.seen, drafts[second].seen);
        drafts[second].cells.clear();
        for (size_t i = 0; i < drafts.size(); ++i) {
            losses[i][second] = losses[second][i] = never;
            if (i != first && !drafts[i].cells.empty())
                losses[i][first] = losses[first][i] = loss(drafts[i], both);
        }
        for (size_t i = 0; i < drafts.size(); ++i) {
            if (i == first || nearest[i] == first || nearest[i] == second) {
                findNearest(i);
            } else if (i < first && losses[i][first] < losses[i][nearest[i]]) {
                nearest[i] = first;
            }
        }
    }
    std::erase_if(drafts, [](const Draft& draft) { return draft.cells.empty(); });
}

std::vector<Box> LevelDivision::JoinCells(const std::vector<const Cell*>& cells) {
    std::map<Place, const Cell*> left;
    for (const Cell* cell : cells) left[cell->place] = cell;
    std::vector<Box> boxes;
    while (!left.empty()) {
        // As far as it goes along z, then as many such rows as there are.
        const auto [y, x, z] = left.begin()->first;
        int length = 1, rows = 1;
        while (left.contains({y, x, z + length})) ++length;
        const auto isRow = [&](int row) {
            for (int i = 0; i < length; ++i) {
                if (!left.contains({y, row, z + i})) return false;
            }
            return true;
        };
        while (isRow(x + rows)) ++rows;
        Box box = left.begin()->second->box;
        for (int i = 0; i < rows * length; ++i) {
            const auto cell = left.find({y, x + i / length, z + i % length});
            box = BoxAround(box, cell->second->box);
            left.erase(cell);
        }
        boxes.push_back(box);
    }
    return boxes;
}

}  // namespace game
