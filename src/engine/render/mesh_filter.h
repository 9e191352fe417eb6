#pragma once

#include "engine/objects/component.h"
#include "engine/render/mesh.h"

namespace game {

// The mesh that the renderer on the same object shows.
class MeshFilter : public Component, public MeshHolder {
public:
    // Shared with others; missing while there is none.
    const Ref<Mesh>& SharedMesh() const { return _mesh; }
    void SetSharedMesh(const Ref<Mesh>& value);
    // A copy for this object alone, made at the first call.
    const Ref<Mesh>& OwnMesh();

    Ref<MeshSurface> HeldSurface() const override { return _mesh; }
    void Reshape(std::vector<Vector3> vertices) override;
    void VisitFields(FieldVisitor& visit) override { visit(FIELD(_mesh)); }

private:
    Ref<Mesh> _mesh;
    bool isOwn = false;
};

}  // namespace game
