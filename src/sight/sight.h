#pragma once

#include <vector>

#include "sight/occluder.h"

namespace game {

// Occlusion culling: proves what can't be seen in a level. It may fail to find a proof, but never finds a
// wrong one.
class Sight {
public:
    // Only what reaches into the space counts: nobody looks past what stands around it.
    Sight(const std::vector<SolidTree::Solid>& solids, const Box& space);

    // Houses and the like: boxes that stand straight.
    const std::vector<Box>& Houses() const { return houses; }

    // What may hide something from people in one box. Whoever is within a solid sees out of it, so those that
    // the box touches don't count.
    std::vector<const Occluder*> Around(const Box& from) const;
    // Whether no part of one box can be seen from any place in the other. The box is cut into halves so many
    // times at most.
    static bool IsHidden(const Box& to, const Box& from, const std::vector<const Occluder*>& around,
                         int halves);

private:
    // Adds boxes that two or more houses fill together: a row of houses hides more than each alone.
    void AddRows();

    std::vector<Box> houses;
    std::vector<Occluder> occluders;
};

}  // namespace game
