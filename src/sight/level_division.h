#pragma once

#include <array>
#include <functional>
#include <map>
#include <vector>

#include "engine/render/camera.h"
#include "sight/sight.h"

namespace game {

// Makes the potentially visible sets of a level: divides it so that a picture shows little that can't be
// seen: its things into parts that are drawn at once, and the air in which players are into areas, each with
// the parts that are seen from anywhere in it.
class LevelDivision {
public:
    struct Thing {
        // With its shadow, when that is drawn anew in each frame.
        Box box;
        int triangles = 0;
        // Only things of one kind can be drawn at once; those of kind Alone never are.
        int kind = Alone;
    };
    static constexpr int Alone = -1;
    struct Area {
        std::vector<Box> boxes;
        std::vector<int> parts;
    };

    // Where players can be lies in the space, from its floor on.
    LevelDivision(const std::vector<SolidTree::Solid>& solids, std::vector<Thing> things, const Box& space);

    // For each thing the number of its part, in the order of their first things.
    const std::vector<int>& Parts() const { return parts; }
    // They don't overlap.
    const std::vector<Area>& Areas() const { return areas; }
    // All that is in no area: the air above, the insides of houses, and whatever lies outside.
    const std::vector<Box>& Rest() const { return rest; }

private:
    // On a lattice: the layer, then along x and z for air.
    using Place = std::array<int, 3>;
    // A small box of air.
    struct Cell {
        Box box;
        Place place;
        // By thing, then by part.
        std::vector<char> seen;
        // How many of the views are from here.
        int views = 0;
    };
    // What somebody looks at, somewhere in the level.
    struct View {
        const Cell* cell;
        Frustum frustum;
    };
    // Things that are drawn at once.
    struct Group;

    void MakeCells(const Box& space);
    std::vector<Box> FindRest(const Box& space) const;
    void FindSeen();
    void TakeViews(const Box& space);
    void MakeParts();
    // What is so near to each other stays together.
    std::map<Place, Group> GroupNeighbours(const std::function<bool(const Thing&)>& counts) const;
    // Those of one kind, grouped while that makes frames cheaper.
    std::vector<Group> GroupThings(int kind) const;
    int CountViews(const Group& a, const Group* b) const;
    void MakeAreas();
    static std::vector<Box> JoinCells(const std::vector<const Cell*>& cells);

    SolidTree tree;
    Sight sight;
    std::vector<Thing> things;
    std::vector<Cell> cells;
    // Those inside of houses.
    std::vector<Cell> walled;
    std::vector<View> views;
    std::vector<int> parts;
    std::vector<Area> areas;
    std::vector<Box> rest;
};

}  // namespace game
