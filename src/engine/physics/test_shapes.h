#pragma once

#include "engine/assets/asset.h"
#include "engine/assets/mesh_surface.h"
#include "engine/objects/component.h"

namespace game {

// Meshes for the tests of this module.
class TestSurface : public Asset, public MeshSurface {
public:
    std::vector<Vector3> vertices;
    std::vector<int32_t> triangles;
    const std::vector<Vector3>& Vertices() const override { return vertices; }
    const std::vector<int32_t>& Triangles() const override { return triangles; }
};

class ShownMesh : public Component, public MeshHolder {
public:
    Ref<TestSurface> surface;
    Ref<MeshSurface> HeldSurface() const override { return surface; }
    void Reshape(std::vector<Vector3> vertices) override { surface->vertices = std::move(vertices); }
    void VisitFields(FieldVisitor& visit) override { visit(FIELD(surface)); }
};

// A wedge that rises from y = 0 at x = -1 to y = 2 at x = 1, two metres wide.
inline Ref<TestSurface> MakeRamp() {
    const Ref<TestSurface> ramp = MakeRef<TestSurface>();
    ramp->vertices = {{-1, 0, -1}, {1, 0, -1}, {1, 2, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 2, 1}};
    ramp->triangles = {0, 2, 1, 3, 4, 5, 0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4, 0, 3, 5, 0, 5, 2};
    return ramp;
}

}  // namespace game
