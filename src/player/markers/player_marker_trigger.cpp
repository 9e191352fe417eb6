/*
 * Finds the point and the bounds for another player's name tag. While the occlusion controller
 * reports the player visible, the point comes from the head bone and its height over the feet is
 * remembered; otherwise that height eases towards a standing or crouching one, so the tag doesn't
 * jump when the player goes out of sight.
 */
#include "player/markers/player_marker_trigger.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/physics/collider.h"
#include "player/animation/mecanim_controller.h"
#include "player/biped_map.h"
#include "player/movement/movement_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(PlayerMarkerTrigger);

namespace {

constexpr float standHeight = 1.8f;
constexpr float crouchHeight = 1.3f;
constexpr float heightSpeed = 5;
constexpr Vector3 headOffset{0, 0.35f, 0};

}  // namespace

void PlayerMarkerTrigger::OnPreInitialize() {
    playerController = GetRequiredComponent<PlayerController>(*this);
    playerCollider = GetRequiredComponent<Collider>(*this);
    markerHeight = standHeight;
    MarkerTrigger::OnPreInitialize();
}

Box PlayerMarkerTrigger::GetBounds() const {
    return playerCollider->Bounds();
}

Vector3 PlayerMarkerTrigger::GetScreenPoint() {
    const Vector3 feet = GetObject().Position();
    if (playerController->PlayerOcclusionController()->IsVisible()) {
        const Vector3 overHead = playerController->BipedMap()->GetBone(BoneId::Head)->Position() + headOffset;
        markerHeight = overHead.y - feet.y;
        return overHead;
    }
    const bool crouches =
        playerController->MovementController()->CurrentStateEnum() == MovementStateId::Crouch;
    // At 0.02 s a frame, a tenth of the gap closes each time: a crouch takes 1.8 to 1.75, then to
    // 1.705.
    markerHeight = Lerp(markerHeight, crouches ? crouchHeight : standHeight, heightSpeed * Time::Delta());
    return feet + Vector3::Up * markerHeight;
}

}  // namespace game
