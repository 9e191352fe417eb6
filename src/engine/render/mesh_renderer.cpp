#include "engine/render/mesh_renderer.h"

#include "engine/render/bounds.h"

namespace game {

REGISTER_CLASS(MeshRenderer);

Ref<Mesh> MeshRenderer::ShownMesh() const {
    if (!filter) filter = Find<MeshFilter>();
    return filter ? filter->SharedMesh() : nullptr;
}

Box MeshRenderer::Bounds() const {
    const Ref<Mesh> mesh = ShownMesh();
    return mesh ? BoundsInWorld(mesh->Bounds(), GetObject()) : Box{GetObject().Position(), {}};
}

}  // namespace game
