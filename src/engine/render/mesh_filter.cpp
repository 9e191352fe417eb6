#include "engine/render/mesh_filter.h"

#include "engine/render/scene_list.h"

namespace game {

REGISTER_CLASS(MeshFilter);

void MeshFilter::SetSharedMesh(const Ref<Mesh>& value) {
    _mesh = value;
    isOwn = false;
    ++SceneList::Get().changes;
}

const Ref<Mesh>& MeshFilter::OwnMesh() {
    if (!isOwn) {
        _mesh = _mesh ? _mesh->Copy() : MakeRef<Mesh>();
        isOwn = true;
    }
    return _mesh;
}

void MeshFilter::Reshape(std::vector<Vector3> vertices) {
    OwnMesh()->SetVertices(std::move(vertices));
    _mesh->RecalculateNormals();
}

}  // namespace game
