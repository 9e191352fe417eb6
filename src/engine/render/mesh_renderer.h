#pragma once

#include "engine/render/mesh_filter.h"
#include "engine/render/renderer.h"

namespace game {

// Shows the mesh of the MeshFilter on its object.
class MeshRenderer : public Renderer {
public:
    // Missing while there is no filter, or it has none.
    Ref<Mesh> ShownMesh() const;
    Box Bounds() const override;
    Shape ShapeFor(const Camera& camera) override { return {ShownMesh()}; }

private:
    mutable Ref<MeshFilter> filter;
};

}  // namespace game
