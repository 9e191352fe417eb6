#pragma once

#include <array>
#include <functional>
#include <map>
#include <vector>

#include "engine/render/camera.h"
#include "sight/sight.h"

namespace game {

// Makes the potentially visible sets of a level, so that little is drawn that can't be seen. Its things are
// divided into parts that are drawn at once, and the air in which players are into areas, each with the parts
// that are seen from anywhere in it.
class LevelDivision {
public:
    struct Thing {
        // The space that the thing takes, with its shadow when that is drawn anew in each frame.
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

    // The number of each thing's part, in the order of their first things.
    const std::vector<int>& Parts() const { return parts; }
    // The areas, which don't overlap.
    const std::vector<Area>& Areas() const { return areas; }
    // All that is in no area: the air above, the insides of houses, and whatever lies outside.
    const std::vector<Box>& Rest() const { return rest; }

private:
    // A place on a lattice: the layer, then along x and z for air.
    using Place = std::array<int, 3>;
    // A small box of air.
    struct Cell {
        Box box;
        Place place;
        // Whether each thing is seen from here, and later each part.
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
    // Groups things that are near each other.
    std::map<Place, Group> GroupNeighbours(const std::function<bool(const Thing&)>& counts) const;
    // The things of one kind, grouped while that makes frames cheaper.
    std::vector<Group> GroupThings(int kind) const;
    int CountViews(const Group& a, const Group* b) const;
    void MakeAreas();
    struct Draft;
    // An area for all cells from which the same is seen.
    std::vector<Draft> DraftAreas() const;
    // Joins those that are most alike until they are few enough.
    void JoinDrafts(std::vector<Draft>& drafts) const;
    static std::vector<Box> JoinCells(const std::vector<const Cell*>& cells);

    SolidTree tree;
    Sight sight;
    std::vector<Thing> things;
    std::vector<Cell> cells;
    // Cells inside of houses.
    std::vector<Cell> walled;
    std::vector<View> views;
    std::vector<int> parts;
    std::vector<Area> areas;
    std::vector<Box> rest;
};

}  // namespace game
