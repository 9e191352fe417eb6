#include "engine/physics/triangle_mesh.h"

#include <LinearMath/btConvexHullComputer.h>

#include <algorithm>
#include <tuple>

namespace game {

namespace {

constexpr int leafSize = 4;

Double3 Across(const Vector3& a, const Vector3& b, const Vector3& c) {
    return Cross(Double3(b) - Double3(a), Double3(c) - Double3(a));
}

}  // namespace

TriangleMesh::TriangleMesh(const std::vector<Vector3>& points, const std::vector<int32_t>& indices)
    : vertices(points) {
    const auto size = uint32_t(vertices.size());
    triangles.reserve(indices.size() / 3);
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Triangle triangle{indices[i], indices[i + 1], indices[i + 2]};
        const auto& corners = triangle.corners;
        if (uint32_t(corners[0]) >= size || uint32_t(corners[1]) >= size || uint32_t(corners[2]) >= size)
            continue;
        const double area =
            Across(vertices[corners[0]], vertices[corners[1]], vertices[corners[2]]).LengthSquared();
        if (area > 0 && std::isfinite(area)) triangles.push_back(triangle);
    }
    nodes.reserve(triangles.size());
    if (!triangles.empty()) Build(0, int32_t(triangles.size()));
}

void TriangleMesh::Build(int32_t first, int32_t count) {
    Region box{Double3(vertices[triangles[first].corners[0]]),
               Double3(vertices[triangles[first].corners[0]])};
    for (int32_t i = first; i < first + count; ++i) {
        for (const int32_t corner : triangles[i].corners) box.Include(vertices[corner]);
    }
    const size_t place = nodes.size();
    Node node{};
    for (int axis = 0; axis < 3; ++axis) {
        // A little larger, so that rounding never loses a flat triangle.
        const double slack = 1e-6 + 1e-6 * std::max(std::abs(box.low[axis]), std::abs(box.high[axis]));
        node.low[axis] = float(box.low[axis] - slack);
        node.high[axis] = float(box.high[axis] + slack);
    }
    node.first = first;
    node.count = count;
    nodes.push_back(node);
    if (count <= leafSize) return;

    const Double3 size = box.high - box.low;
    const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    const auto middle = [&](const Triangle& triangle) {
        double sum = 0;
        for (const int32_t corner : triangle.corners) sum += Double3(vertices[corner])[axis];
        return sum;
    };
    const int32_t half = count / 2;
    std::nth_element(triangles.begin() + first, triangles.begin() + first + half,
                     triangles.begin() + first + count,
                     [&](const Triangle& a, const Triangle& b) { return middle(a) < middle(b); });
    Build(first, half);
    nodes[place].first = int32_t(nodes.size());
    nodes[place].count = 0;
    Build(first + half, count - half);
}

std::shared_ptr<const TriangleMesh> TriangleMesh::MakeHull(const std::vector<Vector3>& points) {
    // Meshes have each corner once for every face that it belongs to.
    std::vector<Vector3> distinct = points;
    const auto order = [](const Vector3& p) { return std::tie(p.x, p.y, p.z); };
    std::ranges::sort(distinct, {}, order);
    const auto rest = std::ranges::unique(distinct, {}, order);
    distinct.erase(rest.begin(), rest.end());
    btConvexHullComputer computer;
    computer.compute(distinct.empty() ? nullptr : &distinct[0].x, sizeof(Vector3), int(distinct.size()), 0,
                     0);

    std::vector<Vector3> corners;
    Double3 centre;
    for (int i = 0; i < computer.vertices.size(); ++i) {
        const btVector3& v = computer.vertices[i];
        corners.push_back({v.x(), v.y(), v.z()});
        centre += Double3(corners.back()) * (1.0 / computer.vertices.size());
    }
    std::vector<int32_t> indices;
    double volume = 0;
    for (int face = 0; face < computer.faces.size(); ++face) {
        const btConvexHullComputer::Edge* const start = &computer.edges[computer.faces[face]];
        const int a = start->getSourceVertex();
        for (const auto* edge = start->getNextEdgeOfFace(); edge->getTargetVertex() != a;
             edge = edge->getNextEdgeOfFace()) {
            int b = edge->getSourceVertex();
            int c = edge->getTargetVertex();
            const double side = Dot(Across(corners[a], corners[b], corners[c]), Double3(corners[a]) - centre);
            if (side < 0) std::swap(b, c);
            volume += std::abs(side) / 6;
            indices.insert(indices.end(), {a, b, c});
        }
    }

    if (volume < 1e-12) {
        if (points.empty()) return std::make_shared<TriangleMesh>(points, indices);
        Region box{points[0], points[0]};
        for (const Vector3& point : points) box.Include(point);
        box = box.Grown(0.001);
        corners.clear();
        for (int i = 0; i < 8; ++i) {
            corners.push_back(Double3(i & 1 ? box.high.x : box.low.x, i & 2 ? box.high.y : box.low.y,
                                      i & 4 ? box.high.z : box.low.z)
                                  .ToVector());
        }
        return MakeHull(corners);
    }
    auto hull = std::make_shared<TriangleMesh>(corners, indices);
    hull->convex = true;
    return hull;
}

Region TriangleMesh::Extent() const {
    if (nodes.empty()) return {};
    const Node& root = nodes[0];
    return {{root.low[0], root.low[1], root.low[2]}, {root.high[0], root.high[1], root.high[2]}};
}

}  // namespace game
