#pragma once

#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/maths.h"
#include "engine/maths/quaternion.h"

namespace game {

// A bounding volume hierarchy of blocks that light doesn't pass, for millions of rays. Any thread may ask
// once it is made.
class SolidTree {
public:
    struct Solid {
        Vector3 centre;
        Vector3 half;
        Quaternion turn;
        // How large its top is, for each metre of the bottom, and how far it stands beside it.
        Vector2 top{1, 1};
        Vector2 lean;
        // What it throws back of the light.
        Colour colour = Colour::White;

        bool IsBox() const { return top == Vector2{1, 1} && lean == Vector2{}; }
        // The axis-aligned box around it.
        Box Bounds() const;
    };
    explicit SolidTree(std::vector<Solid> solids);

    // --- rays; their directions have length 1 ---

    // Whether anything lies on the way.
    bool Blocks(Vector3 from, Vector3 direction, float length) const {
        return Find(from, direction, length, true).solid != nullptr;
    }
    // The first thing on the way. Without one there is no solid, and the distance is the length.
    struct Sight {
        float distance = 0;
        const Solid* solid = nullptr;
    };
    Sight Look(Vector3 from, Vector3 direction, float length) const {
        return Find(from, direction, length, false);
    }

    bool Contains(Vector3 point) const;
    // Whether a point lies between the outermost corners of all solids; also true when there are none.
    bool IsWithin(Vector3 point) const;

private:
    // A solid with its rotation undone.
    struct Turned {
        Vector3 centre;
        Vector3 half;
        Quaternion back;
        bool isStraight;
        bool isBox;
        Vector2 top;
        Vector2 lean;

        // How far a ray goes until it enters a solid that isn't a box; the length when it never does.
        float Enter(Vector3 from, Vector3 direction, float length) const;
    };
    struct Node {
        Vector3 low;
        Vector3 high;
        // The index of the second child; the first one follows its parent. Below 0 the node is a leaf of
        // `count` solids.
        int second = -1;
        int first = 0;
        int count = 0;
    };
    int Build(int first, int count);
    // The first thing on the way, or any, which takes less.
    Sight Find(Vector3 from, Vector3 direction, float length, bool any) const;

    std::vector<Solid> solids;
    std::vector<Turned> turned;
    std::vector<Node> nodes;
};

}  // namespace game
