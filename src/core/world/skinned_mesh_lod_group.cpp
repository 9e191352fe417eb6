#include "core/world/skinned_mesh_lod_group.h"

#include <algorithm>
#include <cmath>

#include "core/pools/trash.h"
#include "engine/maths/maths.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/quality.h"
#include "engine/render/skinned_mesh_renderer.h"

namespace game {

REGISTER_CLASS(SkinnedMeshLodGroup);

void SkinnedMeshLodGroup::SetMeshRenderesEnabled(bool value) {
    enabled = value;
    GetSkinnedMeshRenderer()->SetEnabled(value);
    // The dark ground below people goes with them.
    if (const Ref<Object> shade = GetObject().FindChild("Shade"))
        shade->Find<MeshRenderer>()->SetEnabled(value);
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

void SkinnedMeshLodGroup::OnLateFrame() {
    if (!enabled || LodCount() < 2) return;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    // Levels are made for eyes that see 60 degrees from top to bottom.
    const float zoom =
        std::tan(30 * DegreesToRadians) / std::tan(camera->FieldOfView() / 2 * DegreesToRadians);
    const float distance =
        Vector3::Distance(camera->GetObject().Position(), GetObject().Position()) / std::max(zoom, 1.0f);
    // Whoever stands between two levels doesn't change between them all the time.
    constexpr float margin = 0.6f;
    if (judgedDistance >= 0 && std::abs(distance - judgedDistance) < margin) return;
    judgedDistance = distance;
    CalculateLod(distance);
}

const Ref<Object>& SkinnedMeshLodGroup::LodObject(int level) const {
    return _skinnedMeshLods.at(std::min(level, int(_skinnedMeshLods.size()) - 1));
}

void SkinnedMeshLodGroup::ApplyLod(int level) {
    const Ref<Object> self(&GetObject());
    if (LodObject(level)->Parent() == self) return;
    Trash::Instance()->Drop(LodObject(CurrentLevel()));
    Trash::Instance()->Return(LodObject(level), self);
}

void SkinnedMeshLodGroup::SetCurrentLevel(int level) {
    LodGroup::SetCurrentLevel(level);
    SetMeshRenderesEnabled(enabled);
}

}  // namespace game
