#include "player/camera/player_fps_camera.h"

#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/random.h"
#include "player/angle_math.h"
#include "player/camera/arms_animation_controller.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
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
    if (settings->FieldOfViewType == fieldOfViewType) return;
    fieldOfViewType = settings->FieldOfViewType;
    baseFieldOfView = fieldOfViewType == FieldOfViewType::Standard ? StandardFov : ClassicFov;
    // The weapon comes to its new place as it is taken out.
    if (playerController && playerController->IsMine())
        playerController->WeaponryController()->ReswitchCurrentWeapon();
}

void PlayerFPSCamera::AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder) {
    if (playerController) DetachFromPlayer();
    playerController = player;
    Transform().SetParent(holder);
    Place({}, baseFieldOfView);
    // The player before may have looked through a scope. The weapon of this one hides the arms again if need
    // be.
    camera->SetEnabled(true);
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
    if (weapon->WeaponType() == WeaponType::Gun) {
        const auto& gun = static_cast<const GunController&>(*weapon);
        if (gun.GunParameters()->SightType() == SightType::CollimatorSight) return NearSight(gun, pose);
    }
    Place(pose, baseFieldOfView);
}

void PlayerFPSCamera::Place(const TransformTR& pose, float fieldOfView) {
    Transform().SetLocalPosition(pose.pos);
    Transform().SetLocalAngles(pose.rot);
    camera->SetFieldOfView(fieldOfView);
}

void PlayerFPSCamera::NearSight(const GunController& gun, const TransformTR& pose) {
    const GunSightViewParameters& sight = gun.GunParameters()->GunSightViewParameters();
    const float deltaTime = Time::Delta();
    const Vector3 offset = SightShake(sight, deltaTime) + ShotKick(gun) + TurnDeviation(sight, deltaTime);

    // The way back is the way there, mirrored.
    const SightViewControl& control = gun.SightViewControl();
    const bool isLeaving = control.State() == SightViewState::Default;
    const auto nearness = [&](const Curve& curve) {
        const float part = isLeaving ? 1 - curve(1 - control.Progress()) : curve(control.Progress());
        return Clamp01(part);
    };
    const float near = nearness(sight.CameraTRNearingCurve());
    const TransformTR& goal = fieldOfViewType == FieldOfViewType::Classic ? sight.CameraNrearedTRClassic()
                                                                          : sight.CameraNrearedTR();
    Place({Vector3::Lerp(pose.pos, goal.pos + offset, near), Vector3::Lerp(pose.rot, goal.rot, near)},
          Lerp(baseFieldOfView, sight.AimingFov(), nearness(sight.CameraFovNearingCurve())));
}

Vector3 PlayerFPSCamera::SightShake(const GunSightViewParameters& sight, float deltaTime) {
    const float speed = playerController->MovementController()->translationData.HorizontalSpeed();
    shakePhase += sight.ShakeAnimationSpeedCurve()(speed) * deltaTime;
    if (shakePhase > 1) shakePhase -= std::floor(shakePhase);
    const float strength = -0.01f * sight.ShakeAnimationMultCurve()(speed);
    const Vector3 target{sight.XAxisShakeAnimationCurve()(shakePhase) * strength,
                         sight.YAxisShakeAnimationCurve()(shakePhase) * strength, 0};
    return shakeOffset = Vector3::Lerp(shakeOffset, target, 15 * deltaTime);
}

Vector3 PlayerFPSCamera::ShotKick(const GunController& gun) {
    if (gun.ShotId() != lastShotId) {
        lastShotId = gun.ShotId();
        lastShotDirection = shotDirection;
        shotDirection = {Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)};
    }
    const GunSightViewParameters& sight = gun.GunParameters()->GunSightViewParameters();
    const float time = gun.LocalTime() - gun.TimeFired();
    const float duration = sight.TransitionDuration();
    const Vector2 way = Vector2::Lerp(lastShotDirection, shotDirection, duration > 0 ? time / duration : 1);
    return 0.01f * Vector3{sight.XAxisShotAnimationCurve()(time) * way.x,
                           sight.YAxisShotAnimationCurve()(time) * way.y,
                           sight.ZAxisShotAnimationCurve()(time)};
}

Vector3 PlayerFPSCamera::TurnDeviation(const GunSightViewParameters& sight, float deltaTime) {
    // A frame without length has no speed.
    if (deltaTime <= 0) return deviationOffset;
    const Vector3 angles = Transform().Angles();
    const Vector3 speed = AngleMath::AngleDeltas(angles, lastAngles) / deltaTime;
    lastAngles = angles;
    const auto sway = [&](float degrees) {
        return std::copysign(0.01f * sight.RotationDeviationCurve()(std::abs(degrees) / 360), degrees);
    };
    return deviationOffset =
               Vector3::Lerp(deviationOffset, {sway(speed.y), -sway(speed.x), 0}, 20 * deltaTime);
}

REGISTER_CLASS(PlayerFPSCamera);

}  // namespace game
