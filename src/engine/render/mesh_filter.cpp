#include "engine/render/mesh_filter.h"

namespace game {

REGISTER_CLASS(MeshFilter);

void MeshFilter::SetSharedMesh(const Ref<Mesh>& value) {
    _mesh = value;
    isOwn = false;
}

const Ref<Mesh>& MeshFilter::OwnMesh() {
    if (!isOwn) {
        _mesh = _mesh ? _mesh->Copy() : MakeRef<Mesh>();
        isOwn = true;
    }
    return _mesh;
}

}  // namespace game
