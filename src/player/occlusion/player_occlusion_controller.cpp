#include "player/occlusion/player_occlusion_controller.h"

#include <array>

#include "core/world/component_extensions.h"
#include "engine/physics/character_mover.h"
#include "player/occlusion/occlusion_control.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(PlayerOcclusionController);

void PlayerOcclusionController::PreInitialize() {
    ObjectOccludee::PreInitialize();
    characterCollider = GetRequiredComponent<CharacterMover>(*this);
    playerController = GetRequiredComponent<game::PlayerController>(*this);
    OcclusionControl::Instance()->Register(this);
}

Box PlayerOcclusionController::GetBounds() {
    return characterCollider->Bounds();
}

void PlayerOcclusionController::AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) {
    const Vector3 origin = GetObject().Position();
    const Vector3 away = viewerPosition - origin;
    const Vector3 towards = Vector3{away.x, 0, away.z}.Normalized();
    const Vector3 side{-towards.z, 0, towards.x};
    // Metres towards a viewer who isn't higher than the player's feet.
    constexpr std::array<float, 6> leans{0.4f, 0.2f, 0.2f, -0.2f, -0.2f, -0.4f};
    const float turn = away.y > 0 ? -1.0f : 1.0f;
    for (size_t i = 0; i < _hitPoints.size(); ++i) {
        const float lean = i < leans.size() ? leans[i] * turn : 0;
        points.push_back(origin + side * _hitPoints[i].x + Vector3::Up * _hitPoints[i].y + towards * lean);
    }
}

void PlayerOcclusionController::VisitFields(FieldVisitor& visit) {
    ObjectOccludee::VisitFields(visit);
    visit(FIELD(_hitPoints));
}

}  // namespace game
