#pragma once

#include "engine/assets/mesh_surface.h"
#include "engine/physics/collider.h"

namespace game {

// A collider with the form of a mesh: its own, or the one that its object shows when it is first needed.
// The triangles are taken once; a mesh that is written to later doesn't change the collider.
class MeshCollider : public Collider {
public:
    const Ref<MeshSurface>& Mesh() const { return _mesh; }
    void SetMesh(const Ref<MeshSurface>& value);
    // Whether the convex hull stands in place of the mesh's triangles. What moves as a rigid body is always
    // convex.
    bool IsConvex() const { return _convex; }
    void SetConvex(bool value);

    void VisitFields(FieldVisitor& visit) override;

private:
    void FillShape(ColliderShape& shape) override;

    Ref<MeshSurface> _mesh;
    bool _convex = false;
};

}  // namespace game
