#pragma once

#include <array>
#include <map>
#include <vector>

#include "engine/maths/vector.h"

namespace game {

// Where a player can stand in a level and where they can go from there: found out by walking, from the places
// where players enter. One for a level, made at first use and shared by all clients of the process.
class WalkGrid {
public:
    static constexpr float Cell = 0.5f;
    struct Node {
        Vector3 place;
        // By direction, -1 for none.
        std::array<int, 8> links;
        // More beside walls.
        float cost = 1;
    };

    // Of the loaded level of the current client.
    static const WalkGrid& Of(const std::string& level, const std::vector<Vector3>& starts);

    // -1 when nothing is near.
    int Nearest(Vector3 place, float reach = 2) const;
    // From a place to another, both included; empty when there is none.
    std::vector<int> FindWay(int from, int to) const;
    // One can walk straight from one to the other.
    bool IsStraight(int from, int to) const;
    const std::vector<Node>& Nodes() const { return nodes; }

private:
    void Build(const std::vector<Vector3>& starts);
    int FindIn(int x, int z, float y, float reach) const;

    std::vector<Node> nodes;
    std::map<std::pair<int, int>, std::vector<int>> cells;
};

}  // namespace game
