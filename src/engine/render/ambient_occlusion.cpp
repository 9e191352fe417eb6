#include "engine/render/ambient_occlusion.h"

#include <algorithm>

namespace game {

std::vector<float> FindAmbientOcclusion(const Mesh& mesh) {
    const std::vector<Vector3>&vertices = mesh.Vertices(), &normals = mesh.Normals();
    const std::vector<int32_t>& triangles = mesh.Triangles();
    if (vertices.empty()) return {};
    Box space{vertices[0], {}};
    for (const Vector3 vertex : vertices) space.Include(vertex);
    // How much surface there is in each cell of a grid around the mesh, in areas of a cell's side.
    const Vector3 size = space.halfSize * 2;
    const float cell = std::max({size.x, size.y, size.z, 0.05f}) / 72;
    const Vector3 corner = space.Minimum() - Vector3{cell, cell, cell} * 2;
    const auto count = [&](float length) { return int(length / cell) + 5; };
    const int columns = count(size.x), rows = count(size.y), layers = count(size.z);
    // Kept, and emptied where something was: all of it for each mesh would take longer than the rest.
    thread_local std::vector<float> covered;
    std::vector<int> used;
    covered.resize(std::max(covered.size(), size_t(columns) * rows * layers));
    // In cells from the corner.
    const auto toGrid = [&](Vector3 place) { return (place - corner) / cell; };
    const auto cellAt = [&](Vector3 at) {
        const int x = std::clamp(int(at.x), 0, columns - 1), y = std::clamp(int(at.y), 0, rows - 1),
                  z = std::clamp(int(at.z), 0, layers - 1);
        return (z * rows + y) * columns + x;
    };
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vector3 a = toGrid(vertices[triangles[i]]);
        const Vector3 b = toGrid(vertices[triangles[i + 1]]) - a;
        const Vector3 c = toGrid(vertices[triangles[i + 2]]) - a;
        const float area = Vector3::Cross(b, c).Length() / 2;
        const int steps = std::min(int(std::max(b.Length(), c.Length()) * 1.5f) + 1, 40);
        const float step = 1 / float(steps), share = area * step * step;
        for (int u = 0; u < steps; ++u) {
            const Vector3 start = a + b * ((float(u) + 0.5f) * step);
            for (int v = 0; u + v < steps; ++v) {
                const int at = cellAt(start + c * ((float(v) + 0.5f) * step));
                if (covered[at] == 0) used.push_back(at);
                // The triangle's third side cuts its cells in half.
                covered[at] += u + v + 1 < steps ? share * 2 : share;
            }
        }
    }
    std::vector<float> open(vertices.size(), 1);
    for (size_t i = 0; i < vertices.size(); ++i) {
        const Vector3 at = toGrid(vertices[i]);
        float hidden = 0;
        for (const auto [distance, weight] : {std::pair{1.8f, 0.30f}, {3.0f, 0.26f}, {4.5f, 0.20f}}) {
            hidden += std::min(covered[cellAt(at + normals[i] * distance)], 1.0f) * weight;
        }
        open[i] = 1 - hidden;
    }
    for (const int at : used) covered[at] = 0;
    return open;
}

}  // namespace game
