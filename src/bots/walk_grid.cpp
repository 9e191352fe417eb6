#include "bots/walk_grid.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <queue>
#include <string>

#include "engine/assets/assets.h"
#include "engine/base/mutex.h"
#include "engine/objects/scene.h"
#include "engine/physics/character_mover.h"
#include "match/game_controller.h"
#include "matchdata/spawn_zone.h"

namespace game {

namespace {

// Columns: the straight directions, then the diagonals between each two of them.
constexpr int steps[8][2] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
constexpr int straight = 4;

// No level is larger.
constexpr size_t mostNodes = 60000;
// Metres by which two floors differ in height at least, and which one can jump down.
constexpr float floorHeight = 0.35f, deepestFall = 3.5f;
constexpr float costOfEdge = 0.4f;

int ToColumn(float metres) {
    return int(std::lround(metres / WalkGrid::Spacing));
}
float ToMetres(int column) {
    return float(column) * WalkGrid::Spacing;
}
int64_t ToKey(int x, int z) {
    return int64_t(x) << 32 | uint32_t(z);
}

// A body that is a little wider than a player's.
class Walker {
public:
    Walker() : body(Assets::Load<Object>("Player/Walker")->Clone()), mover(body->Find<CharacterMover>()) {}
    ~Walker() { Object::DestroyNow(body); }
    Walker(const Walker&) = delete;

    Vector3 Place() const { return body->Position(); }
    // Down to the ground; false when there is none within so many metres.
    bool Drop(Vector3 from, float depth) {
        body->SetPosition(from);
        return Fall(depth);
    }
    // Straight to another column, and down there; false when something is in the way.
    bool Go(Vector3 from, Vector3 to) {
        constexpr int parts = 3;
        body->SetPosition(from + Vector3{0, 0.02f, 0});
        const Vector3 way = to - from;
        for (int part = 0; part < parts; ++part) mover->Move({way.x / parts, -0.02f, way.z / parts});
        if (!mover->IsGrounded() && !Fall(deepestFall)) return false;
        return std::hypot(Place().x - to.x, Place().z - to.z) <= 0.1f;
    }

private:
    bool Fall(float depth) {
        constexpr float part = 0.2f;
        for (float fallen = 0; fallen < depth; fallen += part) {
            mover->Move({0, -part, 0});
            if (mover->IsGrounded()) return true;
        }
        return false;
    }

    Ref<Object> body;
    Ref<CharacterMover> mover;
};

}  // namespace

const WalkGrid& WalkGrid::OfLevel() {
    static Mutex mutex;
    static std::map<std::string, WalkGrid> grids GUARDED_BY(mutex);
    const Lock lock(mutex);
    const std::string level = GameController::GetLevelName();
    if (const auto found = grids.find(level); found != grids.end()) return found->second;
    std::vector<Vector3> starts;
    for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>())
        starts.push_back(zone->GetObject().Position());
    return grids.emplace(level, starts).first->second;
}

WalkGrid::WalkGrid(const std::vector<Vector3>& starts) {
    Walker walker;
    for (const Vector3 start : starts) {
        const int x = ToColumn(start.x), z = ToColumn(start.z);
        if (walker.Drop({ToMetres(x), start.y + 0.3f, ToMetres(z)}, 3)) Add(x, z, walker.Place());
    }
    const size_t first = nodes.size();
    // Those that are found on the way come next.
    for (size_t i = 0; i < nodes.size() && nodes.size() < mostNodes; ++i) {
        const Vector3 from = nodes[i].place;
        for (int direction = 0; direction < 8; ++direction) {
            if (direction >= straight) {
                // Only where there is room on both sides.
                const int a = nodes[i].links[direction - straight];
                const int b = nodes[i].links[(direction - straight + 1) % straight];
                if (a == None || b == None || std::abs(nodes[a].place.y - nodes[b].place.y) > Spacing)
                    continue;
            }
            const int x = ToColumn(from.x) + steps[direction][0], z = ToColumn(from.z) + steps[direction][1];
            const Vector3 to{ToMetres(x), from.y, ToMetres(z)};
            if (!walker.Go(from, to)) continue;
            // Adding moves the nodes.
            const int next = Add(x, z, {to.x, walker.Place().y, to.z});
            nodes[i].links[direction] = next;
        }
    }
    LeaveOutHoles(first);
    for (Node& node : nodes) node.cost += costOfEdge * float(std::ranges::count(node.links, None));
}

void WalkGrid::LeaveOutHoles(size_t starts) {
    std::vector<std::vector<int>> before(nodes.size());
    for (size_t i = 0; i < nodes.size(); ++i) {
        for (const int next : nodes[i].links) {
            if (next != None) before[size_t(next)].push_back(int(i));
        }
    }
    // Their new numbers, for those from which there is a way back.
    std::vector<int> numbers(nodes.size(), None);
    std::vector<Node> kept;
    std::vector<int> open;
    const auto keep = [&](int node) {
        if (numbers[size_t(node)] != None) return;
        numbers[size_t(node)] = int(kept.size());
        kept.push_back(nodes[size_t(node)]);
        open.push_back(node);
    };
    for (size_t i = 0; i < starts; ++i) keep(int(i));
    for (size_t i = 0; i < open.size(); ++i) std::ranges::for_each(before[size_t(open[i])], keep);
    nodes = std::move(kept);
    columns.clear();
    for (size_t i = 0; i < nodes.size(); ++i) {
        Node& node = nodes[i];
        for (int& next : node.links) next = next == None ? None : numbers[size_t(next)];
        columns[ToKey(ToColumn(node.place.x), ToColumn(node.place.z))].push_back(int(i));
    }
}

int WalkGrid::Add(int x, int z, Vector3 place) {
    if (const int known = FindIn(x, z, place.y, floorHeight); known != None) return known;
    const int node = int(nodes.size());
    nodes.push_back({.place = place, .links = {None, None, None, None, None, None, None, None}});
    columns[ToKey(x, z)].push_back(node);
    return node;
}

int WalkGrid::FindIn(int x, int z, float y, float reach) const {
    const auto column = columns.find(ToKey(x, z));
    if (column == columns.end()) return None;
    int best = None;
    for (const int node : column->second) {
        const float distance = std::abs(nodes[node].place.y - y);
        if (distance > reach) continue;
        reach = distance;
        best = node;
    }
    return best;
}

int WalkGrid::Nearest(Vector3 place, float reach) const {
    constexpr float sameFloor = 1.3f;
    const int x = ToColumn(place.x), z = ToColumn(place.z);
    for (int ring = 0; ToMetres(ring) <= reach; ++ring) {
        int best = None;
        for (int dx = -ring; dx <= ring; ++dx) {
            for (int dz = -ring; dz <= ring; ++dz) {
                if (std::max(std::abs(dx), std::abs(dz)) != ring) continue;
                const int node = FindIn(x + dx, z + dz, place.y, sameFloor);
                if (node != None && (best == None || Vector3::Distance(nodes[node].place, place) <
                                                         Vector3::Distance(nodes[best].place, place)))
                    best = node;
            }
        }
        if (best != None) return best;
    }
    return None;
}

int WalkGrid::NearestBelow(Vector3 place) const {
    for (int depth = 1; depth < 6; ++depth) {
        const int node = Nearest(place - Vector3{0, float(depth), 0}, 4);
        if (node != None) return node;
    }
    return None;
}

std::vector<const WalkGrid::Node*> WalkGrid::Within(Vector3 middle, float radius) const {
    std::vector<const Node*> found;
    for (const Node& node : nodes) {
        if (Vector3::Distance(node.place, middle) <= radius) found.push_back(&node);
    }
    return found;
}

std::vector<int> WalkGrid::FindWay(int from, int to) const {
    if (from == None || to == None) return {};
    constexpr float unknown = std::numeric_limits<float>::max();
    std::vector<float> costs(nodes.size(), unknown);
    std::vector<int> before(nodes.size(), None);
    // By what the whole way costs at least.
    using Entry = std::pair<float, int>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    const auto rest = [&](int node) {
        return Vector3::Distance(nodes[node].place, nodes[to].place) / Spacing;
    };
    costs[from] = 0;
    open.push({rest(from), from});
    while (!open.empty() && open.top().second != to) {
        const auto [total, node] = open.top();
        open.pop();
        if (total > costs[node] + rest(node) + 0.01f) continue;
        for (int direction = 0; direction < 8; ++direction) {
            const int next = nodes[node].links[direction];
            if (next == None) continue;
            const float cost = costs[node] + (direction < straight ? 1 : 1.42f) * nodes[next].cost;
            if (cost >= costs[next]) continue;
            costs[next] = cost;
            before[next] = node;
            open.push({cost + rest(next), next});
        }
    }
    if (costs[to] == unknown) return {};
    std::vector<int> way;
    for (int node = to; node != None; node = before[node]) way.push_back(node);
    std::ranges::reverse(way);
    return way;
}

bool WalkGrid::IsStraight(int from, int to) const {
    const Vector3 a = nodes[from].place, b = nodes[to].place;
    const int parts = int(std::ceil(Vector3::Distance(a, b) / (Spacing / 2)));
    int last = from;
    for (int i = 1; i <= parts; ++i) {
        const Vector3 at = Vector3::Lerp(a, b, float(i) / float(parts));
        const int node = FindIn(ToColumn(at.x), ToColumn(at.z), nodes[last].place.y, 0.6f);
        const bool isLinked =
            node == last || (node != None && std::ranges::count(nodes[last].links, node) > 0);
        if (!isLinked) return false;
        last = node;
    }
    return last == to;
}

}  // namespace game
