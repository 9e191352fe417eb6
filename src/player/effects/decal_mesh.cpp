#include "player/effects/decal_mesh.h"

#include <algorithm>

namespace game {

void DecalMesh::Resize(int count) {
    capacity = std::max(count, 0);
    // Places without a picture are points, which aren't drawn.
    vertices.assign(size_t(capacity) * 4, {});
    normals.assign(size_t(capacity) * 4, {});
    coordinates.assign(size_t(capacity) * 4, {});
    triangles.assign(size_t(capacity) * 6, 0);
    next = 0;
    isChanged = true;
    Update();
    // As large as any level.
    mesh->SetBounds({{}, {250, 250, 250}});
}

void DecalMesh::Add(Vector3 point, Vector3 normal, Vector2 size, const Sprite& sprite) {
    if (capacity == 0) return;
    const Quaternion facing = Quaternion::LookRotation(normal);
    const Vector3 centre = point + normal * 0.001f;
    const Vector3 across = facing * Vector3::Right * (size.x / 2);
    const Vector3 up = facing * Vector3::Up * (size.y / 2);
    // In the order of the sprite's corners.
    const Vector3 corners[] = {centre - across - up, centre - across + up, centre + across + up,
                               centre + across - up};
    const int first = next * 4;
    std::copy_n(corners, 4, vertices.begin() + first);
    std::fill_n(normals.begin() + first, 4, normal);
    std::copy_n(sprite.Coordinates().begin(), 4, coordinates.begin() + first);
    const int32_t sides[] = {first, first + 1, first + 2, first, first + 2, first + 3};
    std::copy_n(sides, 6, triangles.begin() + next * 6);
    next = (next + 1) % capacity;
    isChanged = true;
}

void DecalMesh::Update() {
    if (!isChanged) return;
    mesh->SetVertices(vertices);
    mesh->SetNormals(normals);
    mesh->SetCoordinates(coordinates);
    mesh->SetTriangles(triangles);
    isChanged = false;
}

}  // namespace game
