#include "engine/render/flat_pictures.h"

namespace game {

void FlatPictures::Begin() {
    vertices.clear();
    coordinates.clear();
    colours.clear();
    triangles.clear();
}

void FlatPictures::Add(Vector3 centre, Vector3 across, Vector3 up, const Colour& colour) {
    Add({centre - across - up, centre - across + up, centre + across + up, centre + across - up}, colour,
        colour);
}

void FlatPictures::Add(const Vector3 (&corners)[4], const Colour& from, const Colour& to) {
    const int32_t first = int32_t(vertices.size());
    vertices.insert(vertices.end(), corners, corners + 4);
    coordinates.insert(coordinates.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    colours.insert(colours.end(), {from, from, to, to});
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

const Ref<Mesh>& FlatPictures::End() {
    if (!mesh) mesh = MakeRef<Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetCoordinates(coordinates);
    mesh->SetColours(colours);
    mesh->SetTriangles(triangles);
    return mesh;
}

}  // namespace game
