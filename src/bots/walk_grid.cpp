#include "bots/walk_grid.h"

#include <cmath>
#include <mutex>
#include <queue>

#include "engine/assets/assets.h"
#include "engine/physics/character_mover.h"

namespace game {

namespace {

constexpr int steps[8][2] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

int ToCell(float v) {
    return int(std::lround(v / WalkGrid::Cell));
}

}  // namespace

const WalkGrid& WalkGrid::Of(const std::string& level, const std::vector<Vector3>& starts) {
    static std::mutex mutex;
    static std::map<std::string, WalkGrid> grids;
    const std::lock_guard lock(mutex);
    const auto [found, isNew] = grids.try_emplace(level);
    if (isNew) found->second.Build(starts);
    return found->second;
}

int WalkGrid::FindIn(int x, int z, float y, float reach) const {
    const auto cell = cells.find({x, z});
    if (cell == cells.end()) return -1;
    int best = -1;
    for (int node : cell->second) {
        const float distance = std::abs(nodes[node].place.y - y);
        if (distance <= reach) reach = distance, best = node;
    }
    return best;
}

void WalkGrid::Build(const std::vector<Vector3>& starts) {
    const Ref<Object> walker = Object::Make("walker");
    walker->SetPosition({0, 500, 0});
    const Ref<CharacterMover> mover = walker->Add<CharacterMover>();
    struct Setter : FieldVisitor {
        void Visit(const char* name, float& field) override {
            const std::string_view field_name = name ? name : "";
            if (field_name == "_radius") field = 0.37f;
            if (field_name == "_stepHeight") field = 0.33f;
        }
    } setter;
    mover->VisitFields(setter);
    mover->OnValidate();
    mover->SetCentre({0, 0.92f, 0});
    mover->SetHeight(1.8f);
    const auto settle = [&](float depth) {
        for (float fallen = 0; fallen < depth; fallen += 0.2f) {
            mover->Move({0, -0.2f, 0});
            if (mover->IsGrounded()) return true;
        }
        return false;
    };
    const auto add = [&](int x, int z, Vector3 place) {
        const int known = FindIn(x, z, place.y, 0.35f);
        if (known >= 0) return known;
        nodes.push_back({place, {-1, -1, -1, -1, -1, -1, -1, -1}});
        cells[{x, z}].push_back(int(nodes.size()) - 1);
        return int(nodes.size()) - 1;
    };
    for (const Vector3 start : starts) {
        const int x = ToCell(start.x), z = ToCell(start.z);
        walker->SetPosition({float(x) * Cell, start.y + 0.3f, float(z) * Cell});
        if (settle(3)) add(x, z, walker->Position());
    }
    for (int i = 0; i < int(nodes.size()) && nodes.size() < 60000; ++i) {
        const Vector3 from = nodes[i].place;
        for (int d = 0; d < 8; ++d) {
            const int x = ToCell(from.x) + steps[d][0], z = ToCell(from.z) + steps[d][1];
            const Vector3 to{float(x) * Cell, from.y, float(z) * Cell};
            if (d >= 4) {
                // Diagonals only where there is room on both sides.
                const int a = nodes[i].links[d - 4], b = nodes[i].links[(d - 3) % 4];
                if (a < 0 || b < 0 || std::abs(nodes[a].place.y - nodes[b].place.y) > 0.5f) continue;
            }
            walker->SetPosition(from + Vector3{0, 0.02f, 0});
            for (int part = 0; part < 3; ++part)
                mover->Move({(to.x - from.x) / 3, -0.02f, (to.z - from.z) / 3});
            if (!mover->IsGrounded() && !settle(3.5f)) continue;
            const Vector3 end = walker->Position();
            if (std::hypot(end.x - to.x, end.z - to.z) > 0.1f) continue;
            const int node = add(x, z, {to.x, end.y, to.z});
            nodes[i].links[d] = node;
        }
    }
    for (Node& node : nodes) {
        for (int link : node.links) node.cost += link < 0 ? 0.4f : 0;
    }
    Object::DestroyNow(walker);
}

int WalkGrid::Nearest(Vector3 place, float reach) const {
    const int x = ToCell(place.x), z = ToCell(place.z);
    for (int ring = 0; float(ring) * Cell <= reach; ++ring) {
        int best = -1;
        float bestDistance = 1e9f;
        for (int dx = -ring; dx <= ring; ++dx) {
            for (int dz = -ring; dz <= ring; ++dz) {
                if (std::max(std::abs(dx), std::abs(dz)) != ring) continue;
                const int node = FindIn(x + dx, z + dz, place.y, 1.3f);
                if (node < 0) continue;
                const float distance = Vector3::Distance(nodes[node].place, place);
                if (distance < bestDistance) bestDistance = distance, best = node;
            }
        }
        if (best >= 0) return best;
    }
    return -1;
}

std::vector<int> WalkGrid::FindWay(int from, int to) const {
    if (from < 0 || to < 0) return {};
    std::vector<float> costs(nodes.size(), 1e9f);
    std::vector<int> before(nodes.size(), -1);
    using Entry = std::pair<float, int>;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    const auto guess = [&](int node) { return Vector3::Distance(nodes[node].place, nodes[to].place) / Cell; };
    costs[from] = 0;
    open.push({guess(from), from});
    while (!open.empty()) {
        const auto [total, node] = open.top();
        open.pop();
        if (node == to) break;
        if (total > costs[node] + guess(node) + 0.01f) continue;
        for (int d = 0; d < 8; ++d) {
            const int next = nodes[node].links[d];
            if (next < 0) continue;
            const float cost = costs[node] + (d < 4 ? 1 : 1.42f) * nodes[next].cost;
            if (cost >= costs[next]) continue;
            costs[next] = cost;
            before[next] = node;
            open.push({cost + guess(next), next});
        }
    }
    if (costs[to] > 1e8f) return {};
    std::vector<int> way;
    for (int node = to; node >= 0; node = before[node]) way.push_back(node);
    return {way.rbegin(), way.rend()};
}

bool WalkGrid::IsStraight(int from, int to) const {
    const Vector3 a = nodes[from].place, b = nodes[to].place;
    const int parts = int(std::ceil(Vector3::Distance(a, b) / (Cell / 2)));
    int last = from;
    for (int i = 1; i <= parts; ++i) {
        const Vector3 at = Vector3::Lerp(a, b, float(i) / float(parts));
        const int node = FindIn(ToCell(at.x), ToCell(at.z), nodes[last].place.y, 0.6f);
        if (node < 0 ||
            (node != last && std::ranges::find(nodes[last].links, node) == nodes[last].links.end()))
            return false;
        last = node;
    }
    return last == to;
}

}  // namespace game
