#include "engine/physics/held_mesh.h"

namespace game {

Ref<MeshSurface> HeldMesh(const Object& object) {
    const Ref<MeshHolder> holder = object.Find<MeshHolder>();
    const Ref<MeshSurface> mesh = holder ? holder->HeldSurface() : nullptr;
    return mesh && !mesh->Vertices().empty() ? mesh : nullptr;
}

Box BoundsOf(const MeshSurface& mesh) {
    Box box{mesh.Vertices().front(), {}};
    for (const Vector3& vertex : mesh.Vertices()) box.Include(vertex);
    return box;
}

}  // namespace game
