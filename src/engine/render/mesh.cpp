#include "engine/render/mesh.h"

#include <algorithm>

namespace game {

void Mesh::SetVertices(std::vector<Vector3> values) {
    vertices = std::move(values);
    ++version;
}

void Mesh::SetTriangles(std::vector<int32_t> values) {
    triangles = std::move(values);
    ++version;
}

void Mesh::SetNormals(std::vector<Vector3> values) {
    normals = std::move(values);
    ++version;
}

void Mesh::SetAmbientOcclusion(bool value) {
    hasAmbientOcclusion = value;
    ++version;
}

void Mesh::SetCoordinates(std::vector<Vector2> values) {
    coordinates = std::move(values);
    ++version;
}

void Mesh::SetLightCoordinates(std::vector<Vector2> values) {
    lightCoordinates = std::move(values);
    ++version;
}

void Mesh::SetColours(std::vector<Colour> values) {
    colours = std::move(values);
    ++version;
}

void Mesh::SetCarriers(std::vector<Carriers> values) {
    carriers = std::move(values);
    ++version;
}

void Mesh::Clear() {
    vertices.clear();
    triangles.clear();
    normals.clear();
    coordinates.clear();
    lightCoordinates.clear();
    colours.clear();
    carriers.clear();
    ++version;
}

void Mesh::RecalculateBounds() {
    if (vertices.empty()) {
        bounds = {};
        return;
    }
    bounds = {vertices[0], {}};
    for (const Vector3& vertex : vertices) bounds.Include(vertex);
}

void Mesh::RecalculateNormals() {
    std::vector<Vector3> sums(vertices.size());
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const int32_t* corner = &triangles[i];
        const auto exists = [&](int32_t index) { return index >= 0 && size_t(index) < vertices.size(); };
        if (!exists(corner[0]) || !exists(corner[1]) || !exists(corner[2])) continue;
        const Vector3 a = vertices[corner[0]];
        // As long as the triangle is large, so that large ones count more.
        const Vector3 normal = Vector3::Cross(vertices[corner[1]] - a, vertices[corner[2]] - a);
        for (int k = 0; k < 3; ++k) sums[corner[k]] += normal;
    }
    for (Vector3& sum : sums) sum = sum.LengthSquared() > 0 ? sum / sum.Length() : Vector3::Up;
    SetNormals(std::move(sums));
}

Ref<Mesh> Mesh::Copy() const {
    const Ref<Mesh> copy = MakeRef<Mesh>();
    *copy = Made();
    // On the device it has a place of its own.
    copy->buffers = nullptr;
    return copy;
}

}  // namespace game
