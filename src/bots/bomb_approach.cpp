#include "bots/bomb_approach.h"

#include <algorithm>
#include <vector>

#include "bots/bot_self.h"
#include "bots/walk_grid.h"

namespace game {

namespace {

// Metres from the middle of a site: where a way enters it, where who waits is not yet heard, and how far away
// they wait at most.
constexpr float entrance = 8, quiet = 16, farthest = 28;
// Places that are tried for the second way.
constexpr uint32_t ways = 10;

using Way = std::vector<int>;

// The last place of a way that isn't so near to its end.
Vector3 FindPlaceBefore(const WalkGrid& grid, const Way& way, Vector3 end, float distance) {
    const auto place = std::ranges::find_if(way, [&](int node) {
        return BotSelf::FlatDistance(grid.Nodes()[size_t(node)].place, end) < distance;
    });
    return grid.Nodes()[size_t(place == way.begin() ? *place : *(place - 1))].place;
}

}  // namespace

BombApproach BombApproach::Find(const WalkGrid& grid, Vector3 start, Vector3 site, uint32_t number) {
    const int from = grid.Nearest(start), to = grid.Nearest(site);
    const Way shortest = grid.FindWay(from, to);
    if (shortest.empty()) return {.near = start, .wide = start};
    BombApproach approach{.near = start, .wide = start};
    for (const int node : shortest) {
        const Vector3 place = grid.Nodes()[size_t(node)].place;
        if (BotSelf::FlatDistance(place, site) < quiet) break;
        if (!BotSelf::IsFree(site, place)) approach.near = place;
    }
    approach.wide = approach.near;

    const Vector3 usual = FindPlaceBefore(grid, shortest, site, entrance);
    auto nodes = grid.Within(site, farthest);
    std::erase_if(nodes, [&](const WalkGrid::Node* node) {
        return BotSelf::FlatDistance(node->place, site) < quiet || BotSelf::IsFree(site, node->place);
    });
    float best = entrance / 2;
    for (uint32_t i = 0; i < ways && !nodes.empty(); ++i) {
        const Vector3 place = nodes[(number + i * 7919) % nodes.size()]->place;
        const int there = grid.Nearest(place);
        const Way in = grid.FindWay(there, to);
        if (in.empty()) continue;
        const float between = BotSelf::FlatDistance(FindPlaceBefore(grid, in, site, entrance), usual);
        if (between <= best) continue;
        const Way way = grid.FindWay(from, there);
        const bool isThroughSite = std::ranges::any_of(way, [&](int node) {
            return BotSelf::FlatDistance(grid.Nodes()[size_t(node)].place, site) < quiet - 2;
        });
        if (way.empty() || isThroughSite) continue;
        best = between;
        approach.wide = place;
    }
    return approach;
}

}  // namespace game
