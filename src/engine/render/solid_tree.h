#pragma once

#include <vector>

#include "engine/maths/maths.h"
#include "engine/maths/quaternion.h"

namespace game {

// Boxes that light doesn't pass, for millions of rays. Any thread may ask once it is made.
class SolidTree {
public:
    struct Solid {
        Vector3 centre;
        Vector3 half;
        Quaternion turn;
    };
    explicit SolidTree(std::vector<Solid> solids);

    // Whether anything lies on the way; the direction has length 1.
    bool Blocks(Vector3 from, Vector3 direction, float length) const {
        return Distance(from, direction, length, true) < length;
    }
    // How far it is to the first thing on the way, or the length; any thing will do if it only has to be one.
    float Distance(Vector3 from, Vector3 direction, float length, bool any) const;
    bool Contains(Vector3 point) const;
    // Between the outermost corners of all; also true when there are none.
    bool IsWithin(Vector3 point) const;

private:
    // A solid with its rotation undone.
    struct Turned {
        Vector3 centre;
        Vector3 half;
        Quaternion back;
        bool isStraight;
    };
    struct Node {
        Vector3 low;
        Vector3 high;
        // Of the second child; the first one follows its parent. Below 0 it is a leaf of these solids.
        int second = -1;
        int first = 0;
        int count = 0;
    };
    int Build(int first, int count);

    std::vector<Solid> solids;
    std::vector<Turned> turned;
    std::vector<Node> nodes;
};

}  // namespace game
