#include "player/camera/player_fps_camera.h"

#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "engine/maths/random.h"
#include "player/angle_math.h"
#include "player/arms_animation_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weaponry_controller.h"
#include "settings/game_settings_manager.h"

namespace game {

void PlayerFPSCamera::OnCreate() {
    SceneInstance::OnCreate();
    camera = GetRequiredComponent<game::Camera>(*this);
    const Ref<GameSettingsManager>& settings = GameSettingsManager::Instance();
    settings->SettingsChanged.Add(this, &PlayerFPSCamera::OnSettingsChanged);
    OnSettingsChanged(settings->Settings());
}

void PlayerFPSCamera::OnRemoved() {
    SceneInstance::OnRemoved();
    GameSettingsManager::Instance()->SettingsChanged.Remove(this, &PlayerFPSCamera::OnSettingsChanged);
}

void PlayerFPSCamera::OnSettingsChanged(const std::shared_ptr<GameSettings>& settings) {
    fieldOfViewType = settings->FieldOfViewType;
    baseFieldOfView = fieldOfViewType == FieldOfViewType::Standard ? StandardFov : ClassicFov;
}

void PlayerFPSCamera::AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder) {
    if (playerController) DetachFromPlayer();
    playerController = player;
    Transform().SetParent(holder);
    Place({}, baseFieldOfView);
    lastShotId = -1;
    lastAngles = Transform().Angles();
}

void PlayerFPSCamera::DetachFromPlayer() {
    Transform().SetParent(nullptr, true);
    std::exchange(playerController, nullptr)->ResetFpsCamera();
}

void PlayerFPSCamera::OnFrame() {
    if (!playerController) return;
    const Ref<WeaponController> weapon = playerController->WeaponryController()->CurrentWeapon();
    if (!weapon) return Place({}, baseFieldOfView);
    const TransformTR& pose = playerController->ArmsAnimController()->AdditiveCameraAnimation();
    Place(pose, baseFieldOfView);
}

void PlayerFPSCamera::Place(const TransformTR& pose, float fieldOfView) {
    Transform().SetLocalPosition(pose.pos);
    Transform().SetLocalAngles(pose.rot);
    camera->SetFieldOfView(fieldOfView);
}

REGISTER_CLASS(PlayerFPSCamera);

}  // namespace game
