#pragma once

#include "engine/physics/collider_shape.h"

namespace game {

// A line with a radius: what spheres and capsules are.
struct Capsule {
    Double3 from;
    Double3 to;
    double radius = 0;

    Capsule Moved(const Double3& by) const { return {from + by, to + by, radius}; }
    Region Around() const {
        Region box{from, from};
        box.Include(to);
        return box.Grown(radius);
    }
};

// A convex part of a collider, in the world: a whole box, a whole capsule, or one triangle of a mesh.
struct Piece {
    enum class Kind : uint8_t { Box, Capsule, Triangle };

    Kind kind;
    // The collider's shape, for a box and a capsule.
    const ColliderShape* shape;
    Double3 corners[3];
    Region bounds;
};

// Where a line comes nearest to a piece.
struct Gap {
    // How far it is from the line to the surface; negative when the line runs through the piece, then how far
    // it must go to be out.
    double distance;
    // The way out of the piece, length 1.
    Double3 normal;
    // The nearest point on the surface.
    Double3 point;
    // The line is behind the triangle, where nothing is solid.
    bool behind = false;
};

Gap Nearest(const Double3& from, const Double3& to, const Piece& piece);

// The pieces of a shape that may reach into a region.
template <class F>
void EachPiece(const ColliderShape& shape, const Region& region, F&& visit) {
    if (shape.kind == ColliderShape::Kind::None || !shape.bounds.Meets(region)) return;
    if (shape.kind != ColliderShape::Kind::Mesh) {
        visit(Piece{shape.IsRound() ? Piece::Kind::Capsule : Piece::Kind::Box, &shape, {}, shape.bounds});
        return;
    }
    shape.EachTriangle(region, [&](const Double3(&corners)[3]) {
        Region bounds{corners[0], corners[0]};
        bounds.Include(corners[1]);
        bounds.Include(corners[2]);
        if (bounds.Meets(region)) {
            visit(Piece{Piece::Kind::Triangle, &shape, {corners[0], corners[1], corners[2]}, bounds});
        }
    });
}

// Swept collision test: whether a capsule that moves along a straight way meets a piece from outside. The
// reach is the share of the way covered until then.
bool Sweep(const Capsule& capsule, const Double3& way, const Piece& piece, double& reach, Gap& gap);

// Whether two colliders touch or lie in one another.
bool Touch(const ColliderShape& a, const ColliderShape& b);

}  // namespace game
