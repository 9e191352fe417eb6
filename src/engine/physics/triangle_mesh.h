#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/physics/double3.h"

namespace game {

// An axis-aligned bounding box (AABB), by two of its corners.
struct Region {
    Double3 low;
    Double3 high;

    bool Meets(const Region& other) const {
        return low.x <= other.high.x && high.x >= other.low.x && low.y <= other.high.y &&
               high.y >= other.low.y && low.z <= other.high.z && high.z >= other.low.z;
    }
    void Include(const Double3& point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
    Region Grown(double by) const { return {low - Double3(by, by, by), high + Double3(by, by, by)}; }
};

// A ray that is tested against many boxes (slab method). Lengths along it are in multiples of its direction.
class RaySlabs {
public:
    RaySlabs(const Double3& origin, const Double3& direction) : origin(origin) {
        // A direction without a share along an axis gets one too small to matter.
        for (int i = 0; i < 3; ++i) inverse[i] = 1 / (std::abs(direction[i]) > 1e-30 ? direction[i] : 1e-30);
    }
    // Where it enters the box: 0 when it starts inside, something above the reach when it misses.
    template <class Corner>
    double Enter(const Corner& low, const Corner& high, double reach) const {
        double near = 0;
        double far = reach;
        for (int i = 0; i < 3; ++i) {
            const double a = (low[i] - origin[i]) * inverse[i];
            const double b = (high[i] - origin[i]) * inverse[i];
            near = std::max(near, std::min(a, b));
            far = std::min(far, std::max(a, b));
        }
        return near <= far ? near : missed;
    }
    static constexpr double missed = 1e300;

private:
    Double3 origin;
    Double3 inverse;
};

// A triangle mesh with a bounding volume hierarchy (BVH), ready for queries. Never changes, so that colliders
// of one mesh can share it.
class TriangleMesh {
public:
    struct Triangle {
        int32_t corners[3];
    };

    // Triangles with a corner beyond the vertices, or without an area, are left out.
    TriangleMesh(const std::vector<Vector3>& vertices, const std::vector<int32_t>& indices);
    // The convex hull of the points; a thin box when they lie in a plane.
    static std::shared_ptr<const TriangleMesh> MakeHull(const std::vector<Vector3>& points);

    const std::vector<Vector3>& Vertices() const { return vertices; }
    const std::vector<Triangle>& Triangles() const { return triangles; }
    bool IsConvex() const { return convex; }
    bool IsEmpty() const { return triangles.empty(); }
    // The box around all triangles.
    Region Extent() const;

    // Visits the triangles that a ray may hit within its reach, nearest boxes first. A visit may shorten the
    // reach.
    template <class F>
    void EachAlong(const RaySlabs& ray, const double& reach, F&& visit) const {
        struct Open {
            int32_t node;
            double near;
        } open[64];
        int count = 0;
        const auto push = [&](int32_t node) {
            const double near = ray.Enter(nodes[node].low, nodes[node].high, reach);
            if (near <= reach) open[count++] = {node, near};
        };
        if (!nodes.empty()) push(0);
        while (count > 0) {
            const Open next = open[--count];
            if (next.near > reach) continue;
            const Node& node = nodes[next.node];
            if (node.count > 0) {
                for (int32_t i = node.first; i < node.first + node.count; ++i) visit(triangles[i]);
                continue;
            }
            const int before = count;
            push(next.node + 1);
            push(node.first);
            if (count == before + 2 && open[count - 1].near > open[count - 2].near) {
                std::swap(open[count - 1], open[count - 2]);
            }
        }
    }

    // Visits the triangles whose boxes meet a region.
    template <class F>
    void EachIn(const Region& region, F&& visit) const {
        int32_t open[64];
        int count = 0;
        if (!nodes.empty()) open[count++] = 0;
        while (count > 0) {
            const int32_t at = open[--count];
            const Node& node = nodes[at];
            if (node.low[0] > region.high.x || node.high[0] < region.low.x || node.low[1] > region.high.y ||
                node.high[1] < region.low.y || node.low[2] > region.high.z || node.high[2] < region.low.z) {
                continue;
            }
            if (node.count > 0) {
                for (int32_t i = node.first; i < node.first + node.count; ++i) visit(triangles[i]);
            } else {
                open[count++] = node.first;
                open[count++] = at + 1;
            }
        }
    }

private:
    // The first child of an inner node stands right after it.
    struct Node {
        float low[3];
        float high[3];
        // A leaf's first triangle; an inner node's second child.
        int32_t first;
        // 0 for inner nodes.
        int32_t count;
    };

    void Build(int32_t first, int32_t count);

    std::vector<Vector3> vertices;
    std::vector<Triangle> triangles;
    std::vector<Node> nodes;
    bool convex = false;
};

}  // namespace game
