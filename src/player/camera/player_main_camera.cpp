#include "player/camera/player_main_camera.h"

#include "core/world/component_extensions.h"
#include "player/angle_math.h"
#include "player/camera/camera_animation_controller.h"
#include "player/camera/camera_scope_zoomer.h"
#include "player/hits/hits_message.h"
#include "player/player_controller.h"

namespace game {

namespace {

// The number of the quarter for a hit from an angle: 0 is in front, and each border belongs to the one side
// that all clients agree on.
int HitDirection(float angle) {
    if (angle > -45 && angle <= 45) return 0;
    if (angle > 45 && angle <= 135) return 1;
    if (angle >= -135 && angle <= -45) return 3;
    return 2;
}

}  // namespace

void PlayerMainCamera::OnCreate() {
    SceneInstance::OnCreate();
    zoomer = GetObject().Add<CameraScopeZoomer>();
    cameraAnimation = GetRequiredComponent<CameraAnimationController>(*this);
    camera = GetRequiredComponent<game::Camera>(*this);
}

bool PlayerMainCamera::IsAttachedTo(int playerId) const {
    return playerController && playerController->PlayerId() == playerId;
}

void PlayerMainCamera::AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder) {
    if (playerController) DetachFromPlayer();
    playerController = player;
    zoomer->SetPlayerController(player);
    Transform().SetParent(holder);
    Transform().SetLocalPosition({});
    Transform().SetLocalRotation({});
    cameraAnimation->AttachToPlayer();
}

void PlayerMainCamera::DetachFromPlayer() {
    zoomer->SetPlayerController(nullptr);
    Transform().SetParent(nullptr, true);
    std::exchange(playerController, nullptr)->ResetMainCamera();
    cameraAnimation->DetachFromPlayer();
}

void PlayerMainCamera::PlayHitShake(const HitsMessage& hits) {
    const Vector3 ahead = playerController->Transform().Forward();
    const Vector3 from = -hits.direction;
    cameraAnimation->PlayHitShake(
        HitDirection(AngleMath::SignedAngle({from.x, 0, from.z}, {ahead.x, 0, ahead.z}, Vector3::Up)));
}

void PlayerMainCamera::PlayGrenadeShake() {
    if (playerController) cameraAnimation->PlayGrenadeShake();
}

void PlayerMainCamera::PlayExplosionShake() {
    if (playerController) cameraAnimation->PlayExplosionShake();
}

REGISTER_CLASS(PlayerMainCamera);

}  // namespace game
