#include "player/drops/weapon_occlusion_controller.h"

#include "core/world/component_extensions.h"
#include "engine/physics/collider.h"

namespace game {

void WeaponOcclusionController::PreInitialize() {
    ObjectOccludee::PreInitialize();
    collider = GetRequiredComponent<Collider>(*this);
}

Box WeaponOcclusionController::GetBounds() {
    return collider->Bounds();
}

void WeaponOcclusionController::AddHitPoints(Vector3, std::vector<Vector3>& points) {
    const Box bounds = GetBounds();
    points.insert(points.end(), {bounds.centre, bounds.Maximum(), bounds.Minimum()});
}

}  // namespace game
