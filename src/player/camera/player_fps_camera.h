#pragma once

#include "core/records/transform_tr.h"
#include "core/world/scene_instance.h"
#include "engine/render/camera.h"
#include "settings/game_settings.h"

namespace game {

class GunController;
class GunSightViewParameters;
class PlayerController;

// The first-person camera, which shows the arms and the weapon (view model) of the player through whose eyes
// the scene is seen. It follows the arms' animation, and goes up to a raised sight. One in a match.
class PlayerFPSCamera : public SceneInstance<PlayerFPSCamera> {
public:
    // The field of view in degrees.
    static constexpr int StandardFov = 45;
    static constexpr int ClassicFov = 36;

    const Ref<game::Camera>& Camera() const { return camera; }
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    // The field of view that the settings ask for.
    game::FieldOfViewType FieldOfViewType() const { return fieldOfViewType; }

    // Moves the camera under the holder, and away from the player before, and shows the arms.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Frees the camera, which stays where it is in the world. Only while attached.
    void DetachFromPlayer();

    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

private:
    void OnSettingsChanged(const std::shared_ptr<GameSettings>& settings);
    void Place(const TransformTR& pose, float fieldOfView);
    // Moves the camera up to the sight, as far as the gun says.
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
    // The last shot that was seen; -1 before the first.
    int lastShotId = -1;
    Vector2 lastShotDirection;
    Vector2 shotDirection;
    Vector3 lastAngles;
    Vector3 deviationOffset;
};

}  // namespace game
