/*
 * Places a collider's form in the world and finds where rays enter it. Place has to run first,
 * because it works out the frame, scaled sizes and bounds that the rest reads. CastRay then
 * chooses by kind: slabs for a box, spheres and a cylinder for round shapes, and triangles in the
 * mesh's own space for a mesh. Each way accepts only an entry from outside and shortens the reach
 * only on a hit. Corners and ToMesh carry triangles out to the world and regions into the mesh.
 */
#include "engine/physics/collider_shape.h"

#include "engine/objects/object.h"

namespace game {

namespace {

// The distance from a float to the next larger one, which grows with the value: about 0.00006 at
// 1000.
double Spacing(double value) {
    const float size = std::abs(float(value));
    return std::nextafter(size, INFINITY) - size;
}

// Points come and go as floats. A ray that starts where another one ended may therefore start slightly
// outside of the surface that it was meant to start on or behind. This is how far, across the surface.
double StartSlack(const Double3& origin, const Double3& normal) {
    return std::abs(normal.x) * Spacing(origin.x) + std::abs(normal.y) * Spacing(origin.y) +
           std::abs(normal.z) * Spacing(origin.z);
}

// A ray has met a surface: whether it has come from outside.
bool StartsOutside(const Double3& origin, const Double3& direction, double distance, const Double3& normal) {
    // How far the origin lies in front of the surface, measured along the normal. A ray that meets
    // it after 0.05 at a slant of 0.1 started just 0.005 away, so the slack decides. From 0.01 on
    // the hit counts in any case, which caps the slack far from the world's origin, where floats
    // are coarse.
    const double across = -Dot(direction, normal) * distance;
    return across > 0.01 || across > StartSlack(origin, normal);
}

}  // namespace

void ColliderShape::Place(const Object& object) {
    frame = Frame(object.Position(), object.Rotation());
    scale = Double3(object.Scale());
    const Double3 size(std::abs(scale.x), std::abs(scale.y), std::abs(scale.z));

    if (kind == Kind::Mesh) {
        const Region extent = mesh->Extent();
        // The middle keeps the sign of the scale, so a mirrored mesh lands on the right side; the
        // half lengths need the size alone. The frame stays at the object, because the vertices
        // are relative to it.
        const Double3 middle = (extent.low + extent.high) * 0.5 * scale;
        halfLengths = (extent.high - extent.low) * 0.5 * size;
        const Double3 at = frame.Out(middle);
        bounds = {at, at};
    } else {
        frame.origin = frame.Out(Double3(centre) * scale);
        halfLengths = Double3(halfSize) * size;
        bounds = {frame.origin, frame.origin};
    }

    if (IsRound()) {
        Double3 along;
        if (kind == Kind::Sphere) {
            // A sphere stays a sphere under uneven scale and takes the largest: radius 0.5 at
            // scale (1, 2, 1) becomes 1. A capsule takes the larger of the two axes across it.
            worldRadius = radius * std::max({size.x, size.y, size.z});
        } else {
            const int a = (direction + 1) % 3;
            const int b = (direction + 2) % 3;
            worldRadius = radius * std::max(size[a], size[b]);
            // Half the inner line, without the round cap. Height 2 and radius 0.5 leave 0.5; a
            // capsule no taller than its width leaves 0 and acts as a sphere.
            along[direction] = std::max(0.0, height * size[direction] / 2 - worldRadius);
        }
        along = frame.TurnOut(along);
        from = frame.origin - along;
        to = frame.origin + along;
        bounds = {from, from};
        bounds.Include(to);
        bounds = bounds.Grown(worldRadius);
        return;
    }
    const Double3 x = frame.x * halfLengths.x;
    const Double3 y = frame.y * halfLengths.y;
    const Double3 z = frame.z * halfLengths.z;
    // The upright box around a turned one: each world axis adds up what the three sides
    // contribute. Half lengths of 1, turned by 45 degrees about y, reach 1.414 along x and z.
    const Double3 reach(std::abs(x.x) + std::abs(y.x) + std::abs(z.x),
                        std::abs(x.y) + std::abs(y.y) + std::abs(z.y),
                        std::abs(x.z) + std::abs(y.z) + std::abs(z.z));
    bounds = {bounds.low - reach, bounds.high + reach};
}

bool ColliderShape::CastRay(const Double3& origin, const Double3& direction, double& reach,
                            Double3& normal) const {
    switch (kind) {
        case Kind::None:
            return false;
        case Kind::Box:
            return CastRayOnBox(origin, direction, reach, normal);
        case Kind::Sphere:
        case Kind::Capsule:
            return CastRayOnRound(origin, direction, reach, normal);
        case Kind::Mesh:
            return CastRayOnMesh(origin, direction, reach, normal);
    }
    return false;
}

bool ColliderShape::CastRayOnBox(const Double3& origin, const Double3& direction, double& reach,
                                 Double3& normal) const {
    const Double3 start = frame.In(origin);
    const Double3 way = frame.TurnIn(direction);
    // Near is the last entry into a slab and far the first exit. With half length 1, a ray from x
    // = -3 along +x enters at 2 and leaves at 4. An origin inside the box leaves near below 0,
    // which is a miss.
    double near = -1;
    double far = reach;
    int face = 0;
    for (int axis = 0; axis < 3; ++axis) {
        const double half = halfLengths[axis];
        // A ray parallel to the slab never crosses its sides, and dividing would fail. It is
        // either outside for good or not limited by this axis.
        if (way[axis] == 0) {
            if (std::abs(start[axis]) > half) return false;
            continue;
        }
        const double side = way[axis] > 0 ? half : -half;
        const double in = (-side - start[axis]) / way[axis];
        if (in > near) {
            near = in;
            face = axis;
        }
        far = std::min(far, (side - start[axis]) / way[axis]);
    }
    if (near < 0 || near > far) return false;
    const Double3 outward = frame.Axis(face) * (way[face] > 0 ? -1.0 : 1.0);
    if (!StartsOutside(origin, direction, near, outward)) return false;
    reach = near;
    normal = outward;
    return true;
}

bool ColliderShape::CastRayOnRound(const Double3& origin, const Double3& direction, double& reach,
                                   Double3& normal) const {
    const Double3 line = to - from;
    const double length = line.Length();
    const Double3 axis = length > 0 ? line * (1 / length) : Double3();
    const double radiusSquared = worldRadius * worldRadius;

    const Double3 start = origin - from;
    const double along = std::clamp(Dot(start, axis), 0.0, length);
    const Double3 away = start - axis * along;
    // The origin is measured against the nearest point of the inner line; inside or on the surface
    // there is no entry.
    if (away.LengthSquared() <= radiusSquared) return false;

    double nearest = reach;
    bool met = false;
    const auto meet = [&](double distance, const Double3& middle) {
        if (distance < 0 || distance > nearest) return;
        nearest = distance;
        met = true;
        normal = (origin + direction * distance - middle).Normalized();
    };
    // A capsule is two whole spheres at its ends, and the side between them: the first surface is the right
    // one.
    for (const Double3& end : {from, to}) {
        // The smaller root of the quadratic is the entry; this form relies on a direction of
        // length 1. From 5 away, straight at a radius of 1, b is -5 and root is 1, so the hit is
        // at 4.
        const Double3 gap = origin - end;
        const double b = Dot(gap, direction);
        const double root = b * b - gap.LengthSquared() + radiusSquared;
        if (root >= 0) meet(-b - std::sqrt(root), end);
        if (length == 0) break;
    }
    const Double3 across = direction - axis * Dot(direction, axis);
    const double a = across.LengthSquared();
    // A ray along the axis has no part across it, so it can meet only the end spheres.
    if (length > 0 && a > 0) {
        const Double3 aside = start - axis * Dot(start, axis);
        const double b = Dot(aside, across);
        const double root = b * b - a * (aside.LengthSquared() - radiusSquared);
        if (root >= 0) {
            const double distance = (-b - std::sqrt(root)) / a;
            const double height = Dot(start + direction * distance, axis);
            // The cylinder in the formula is endless, so hits past the ends are left to the
            // spheres.
            if (height >= 0 && height <= length) meet(distance, from + axis * height);
        }
    }
    if (!met || !StartsOutside(origin, direction, nearest, normal)) return false;
    reach = nearest;
    return true;
}

bool ColliderShape::CastRayOnMesh(const Double3& origin, const Double3& direction, double& reach,
                                  Double3& normal) const {
    const Double3 start = frame.In(origin);
    const Double3 way = frame.TurnIn(direction);
    if (scale.x == 0 || scale.y == 0 || scale.z == 0) return false;
    const Double3 unscale(1 / scale.x, 1 / scale.y, 1 / scale.z);
    // Lengths along the ray stay the same, whatever the scale.
    const Double3 meshStart = start * unscale;
    // Not normalised, on purpose: at scale 2 a surface 10 away is 5 away in the mesh, and the way
    // is half as long, so the distance is still 10.
    const Double3 meshWay = way * unscale;
    const std::vector<Vector3>& vertices = mesh->Vertices();

    double nearest = reach;
    bool met = false;
    mesh->EachAlong(RaySlabs(meshStart, meshWay), nearest, [&](const TriangleMesh::Triangle& triangle) {
        const Double3 a(vertices[triangle.corners[0]]);
        const Double3 ab = Double3(vertices[triangle.corners[1]]) - a;
        const Double3 ac = Double3(vertices[triangle.corners[2]]) - a;
        const Double3 outward = Cross(ab, ac);
        const double facing = -Dot(meshWay, outward);
        // Passes over triangles seen from behind or edge-on and those without area, and keeps the
        // divisions below from meeting zero.
        if (facing <= 0) return;
        const Double3 gap = meshStart - a;
        const double distance = Dot(gap, outward) / facing;
        if (distance < 0 || distance > nearest) return;
        // Edges belong to both of their triangles, so that no ray slips through between them.
        const Double3 turn = Cross(gap, meshWay);
        // The weights of the second and third corners at the hit point. It lies in the triangle
        // when neither is negative and their sum is at most 1.
        const double v = Dot(turn, ac) / facing;
        const double w = -Dot(turn, ab) / facing;
        constexpr double edge = 1e-9;
        if (v < -edge || w < -edge || v + w > 1 + edge) return;
        // Normals take the inverse of the scale to stay upright on a stretched surface: at scale
        // (2, 1, 1), (1, 1, 0) turns towards (0.5, 1, 0).
        const Double3 turned = frame.TurnOut(outward * unscale).Normalized();
        if (!StartsOutside(origin, direction, distance, turned)) return;
        nearest = distance;
        normal = turned;
        met = true;
    });
    if (met) reach = nearest;
    return met;
}

void ColliderShape::Corners(const TriangleMesh::Triangle& triangle, Double3 (&corners)[3]) const {
    for (int i = 0; i < 3; ++i)
        corners[i] = frame.Out(Double3(mesh->Vertices()[triangle.corners[i]]) * scale);
    // An odd number of mirrored axes reverses the order of the corners; swapping two restores it.
    // With two mirrored axes the product is positive and nothing is swapped.
    if (scale.x * scale.y * scale.z < 0) std::swap(corners[1], corners[2]);
}

Region ColliderShape::ToMesh(const Region& region) const {
    const Double3 middle = frame.In((region.low + region.high) * 0.5);
    const Double3 half = (region.high - region.low) * 0.5;
    Region box;
    for (int axis = 0; axis < 3; ++axis) {
        const Double3& a = frame.Axis(axis);
        const double reach = std::abs(a.x) * half.x + std::abs(a.y) * half.y + std::abs(a.z) * half.z;
        const double size = std::abs(scale[axis]);
        const double at = middle[axis] / scale[axis];
        // On an axis scaled to zero all vertices fall together, so no range can rule a triangle
        // out and the whole axis is taken. Otherwise a reach of 1 at scale 0.5 becomes 2 in the
        // mesh.
        box.low[axis] = size > 0 ? at - reach / size : -1e30;
        box.high[axis] = size > 0 ? at + reach / size : 1e30;
    }
    return box;
}

}  // namespace game
