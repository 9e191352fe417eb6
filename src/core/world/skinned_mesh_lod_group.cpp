#include "core/world/skinned_mesh_lod_group.h"

#include <algorithm>

#include "core/pools/trash.h"
#include "engine/render/quality.h"
#include "engine/render/skinned_mesh_renderer.h"

namespace game {

REGISTER_CLASS(SkinnedMeshLodGroup);

void SkinnedMeshLodGroup::SetMeshRenderesEnabled(bool value) {
    enabled = value;
    GetSkinnedMeshRenderer()->SetEnabled(value);
}

void SkinnedMeshLodGroup::VisitFields(FieldVisitor& visit) {
    LodGroup::VisitFields(visit);
    visit(FIELD(_skinnedMeshLods));
    visit(FIELD(_skinnedMeshRenderers));
}

void SkinnedMeshLodGroup::OnCreate() {
    // Without levels the body stays as it was authored.
    if (LodCount() == 0) return;
    for (const Ref<Object>& lod : _skinnedMeshLods) Trash::Instance()->Drop(lod);
    SetLod(Quality::MaximumLod());
}

const Ref<Object>& SkinnedMeshLodGroup::LodObject(int level) const {
    return _skinnedMeshLods.at(std::min(level, int(_skinnedMeshLods.size()) - 1));
}

void SkinnedMeshLodGroup::ApplyLod(int level) {
    Trash::Instance()->Drop(LodObject(CurrentLevel()));
    Trash::Instance()->Return(LodObject(level), Ref<Object>(&GetObject()));
}

void SkinnedMeshLodGroup::SetCurrentLevel(int level) {
    LodGroup::SetCurrentLevel(level);
    SetMeshRenderesEnabled(enabled);
}

}  // namespace game
