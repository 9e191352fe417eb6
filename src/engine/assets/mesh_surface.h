#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace game {

// The triangles of a mesh, for those who need its form without drawing it: colliders, cloth. Mesh assets are
// one.
class MeshSurface {
public:
    virtual ~MeshSurface() = default;
    // Positions in the mesh's own space.
    virtual const std::vector<Vector3>& Vertices() const = 0;
    // The corners of triangles, three indices each, clockwise as seen from the front. Those with an index
    // beyond the vertices don't count.
    virtual const std::vector<int32_t>& Triangles() const = 0;
};

// A component that gives its object a mesh.
class MeshHolder {
public:
    virtual ~MeshHolder() = default;
    // The mesh; missing while the object has none.
    virtual Ref<MeshSurface> HeldSurface() const = 0;
    // Moves the vertices of the mesh as this object shows it; the triangles stay.
    virtual void Reshape(std::vector<Vector3> vertices) {}
};

}  // namespace game
