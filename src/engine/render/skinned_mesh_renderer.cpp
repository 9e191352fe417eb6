#include "engine/render/skinned_mesh_renderer.h"

namespace game {

REGISTER_CLASS(SkinnedMeshRenderer);

void SkinnedMeshRenderer::SetBones(const Ref<Rig>& rig, const Ref<Object>& root) {
    _rig = rig;
    _root = root;
    bones.clear();
    fromRest.clear();
}

const std::vector<Ref<Object>>& SkinnedMeshRenderer::Bones() {
    if (bones.empty() && _rig) {
        const Ref<Object> top = _root ? _root : GetObject().Parent();
        for (const Rig::Bone& bone : _rig->bones) bones.push_back(top ? top->FindDeep(bone.name) : nullptr);
    }
    return bones;
}

Renderer::Shape SkinnedMeshRenderer::ShapeFor(const Camera& camera) {
    if (!_rig || !_mesh) return {};
    if (fromRest.empty()) {
        struct Rest {
            Vector3 position;
            Quaternion rotation;
        };
        std::vector<Rest> rests;
        for (const Rig::Bone& bone : _rig->bones) {
            const int parent = bone.parent.empty() ? -1 : _rig->Find(bone.parent);
            const Rest outer = parent >= 0 && parent < int(rests.size()) ? rests[parent] : Rest();
            rests.push_back({outer.position + outer.rotation * bone.position,
                             outer.rotation * Quaternion::Euler(bone.angles)});
            fromRest.push_back(Matrix::Into(rests.back().position, rests.back().rotation));
        }
    }
    rows.clear();
    const std::vector<Ref<Object>>& all = Bones();
    for (size_t i = 0; i < all.size(); ++i) {
        const Object& bone = all[i] ? *all[i].Kept() : GetObject();
        const Matrix m = Matrix::Of(bone.Position(), bone.Rotation(), bone.Scale()) * fromRest[i];
        for (int row = 0; row < 3; ++row) rows.push_back(m.Row(row));
    }
    return {_mesh, true, &rows};
}

Box SkinnedMeshRenderer::Bounds() const {
    Box box{GetObject().Position(), {}};
    bool isFirst = true;
    for (const Ref<Object>& bone : const_cast<SkinnedMeshRenderer*>(this)->Bones()) {
        if (!bone) continue;
        const Vector3 place = bone.Kept()->Position();
        if (std::exchange(isFirst, false)) box.centre = place;
        box.Include(place);
    }
    // Flesh, clothes and packs reach so far from the bones.
    box.halfSize += {0.3f, 0.3f, 0.3f};
    return box;
}

void SkinnedMeshRenderer::VisitFields(FieldVisitor& visit) {
    Renderer::VisitFields(visit);
    visit(FIELD(_mesh));
    visit(FIELD(_rig));
    visit(FIELD(_root));
}

}  // namespace game
