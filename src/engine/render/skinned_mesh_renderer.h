#pragma once

#include "engine/animation/rig.h"
#include "engine/render/matrix.h"
#include "engine/render/mesh.h"
#include "engine/render/renderer.h"

namespace game {

// Skeletal animation (skinning): shows a mesh that bends with bones, objects somewhere below a parent of its
// own that are found by their names in the rig.
class SkinnedMeshRenderer : public Renderer {
public:
    const Ref<Mesh>& SharedMesh() const { return _mesh; }
    void SetSharedMesh(const Ref<Mesh>& value) { _mesh = value; }
    const Ref<Rig>& GetRig() const { return _rig; }
    // Takes the bones below this object from now on.
    void SetBones(const Ref<Rig>& rig, const Ref<Object>& root);

    // One for each bone of the rig; missing where the body has no such bone.
    const std::vector<Ref<Object>>& Bones();
    Box Bounds() const override;
    Shape ShapeFor(const Camera& camera) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Mesh> _mesh;
    Ref<Rig> _rig;
    // The top of the bones; the parent when it is left out.
    Ref<Object> _root;
    std::vector<Ref<Object>> bones;
    // Inverse bind poses: from the mesh's own space into that of each bone at rest.
    std::vector<Matrix> fromRest;
    std::vector<Vector4> rows;
};

}  // namespace game
