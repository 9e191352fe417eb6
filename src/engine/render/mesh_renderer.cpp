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
    const Object& object = GetObject();
    if (!mesh) return {object.Position(), {}};
    const Box& own = mesh->Bounds();
    return {object.PointToWorld(own.centre), TurnedReach(own.halfSize * object.Scale(), object.Rotation())};
}

}  // namespace game
