#pragma once

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/maths/vector.h"

namespace game {

// The navigation grid (navmesh) of a level, by which bots do their pathfinding: where a player can stand, and
// where they can go from there. It is found out by walking, from the places where players begin. One for a
// level, made at its first use and shared by all clients of the process.
class WalkGrid {
public:
    // Metres between two places.
    static constexpr float Spacing = 0.5f;
    struct Node {
        Vector3 place;
        // By direction, -1 for none: four straight ones, then the diagonals.
        std::array<int, 8> links;
        // Of stepping there: 1, and more beside walls and edges.
        float cost = 1;
    };

    // Of the level that the current client plays in.
    static const WalkGrid& OfLevel();
    explicit WalkGrid(const std::vector<Vector3>& starts);

    const std::vector<Node>& Nodes() const { return nodes; }
    // -1 when there is none so near.
    int Nearest(Vector3 place, float reach = 2) const;
    // Where somebody gets down to who stands on something.
    int NearestBelow(Vector3 place) const;
    std::vector<const Node*> Within(Vector3 middle, float radius) const;
    // The cheapest path from one to another (A*), both included; empty when there is none.
    std::vector<int> FindWay(int from, int to) const;
    // One can walk straight from one to the other.
    bool IsStraight(int from, int to) const;

private:
    static constexpr int None = -1;

    // The place in a column that is nearest in height, if any is so near.
    int FindIn(int x, int z, float y, float reach) const;
    int Add(int x, int z, Vector3 place);
    // Nobody shall go where they can't get back to a start: down into a hole.
    void LeaveOutHoles(size_t starts);

    std::vector<Node> nodes;
    // By column; see ToKey.
    std::unordered_map<int64_t, std::vector<int>> columns;
};

}  // namespace game
