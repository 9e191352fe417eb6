#pragma once

#include "core/records/transform_tr.h"
#include "core/world/scene_instance.h"
#include "engine/render/camera.h"
#include "settings/game_settings.h"

namespace game {

class GunController;
class GunSightViewParameters;
class PlayerController;

// The camera that shows the arms and the weapon of the player through whose eyes the scene is seen. It
// follows the arms' animation, and goes up to a raised sight. One in a match.
class PlayerFPSCamera : public SceneInstance<PlayerFPSCamera> {
public:
    // Degrees.
    static constexpr int StandardFov = 45;
    static constexpr int ClassicFov = 36;

    const Ref<game::Camera>& Camera() const { return camera; }
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    // As the settings have it.
    game::FieldOfViewType FieldOfViewType() const { return fieldOfViewType; }

    // Goes under the holder, and away from the player before, and shows the arms.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Stays where it is in the world. Only while attached.
    void DetachFromPlayer();

    // Shows the arms, or hides them: behind a scope, and while weapons change.
    void EnableCamera() { camera->SetEnabled(true); }
    void DisableCamera() { camera->SetEnabled(false); }

    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

private:
    void OnSettingsChanged(const std::shared_ptr<GameSettings>& settings);
    void Place(const TransformTR& pose, float fieldOfView);
    // Up to the sight, as far as the gun says.
    void NearSight(const GunController& gun, const TransformTR& pose);
    // What moves a raised sight: steps, shots and turns.
    Vector3 SightShake(const GunSightViewParameters& sight, float deltaTime);
    Vector3 ShotKick(const GunController& gun);
    Vector3 TurnDeviation(const GunSightViewParameters& sight, float deltaTime);

    Ref<game::Camera> camera;
    Ref<game::PlayerController> playerController;
    game::FieldOfViewType fieldOfViewType{};
    float baseFieldOfView = StandardFov;

    float shakePhase = 0;
    Vector3 shakeOffset;
    // -1 before the first.
    int lastShotId = -1;
    Vector2 lastShotDirection;
    Vector2 shotDirection;
    Vector3 lastAngles;
    Vector3 deviationOffset;
};

}  // namespace game
