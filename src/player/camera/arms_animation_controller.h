#pragma once

#include <vector>

#include "player/aim/spine_post_rotation_listener.h"
#include "player/camera/arms_animation_parameters.h"
#include "player/camera/footstep_listener.h"
#include "player/controller.h"
#include "player/movement/movement_listener.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class MecanimController;
class MovementController;
class PlayerOcclusionController;

// View bobbing: the life in the first-person view. Arms and weapon trail behind turns (sway), dip at jumps
// and landings, and shake with each step. Also the rhythm of the steps themselves, for everybody who sees or
// hears the player.
class ArmsAnimationController : public Player::Controller,
                                public IWeaponSetListener,
                                public ISpinePostRotationListener,
                                public IMovementListener {
public:
    // What the first-person camera adds to its own place below its holder.
    const TransformTR& AdditiveCameraAnimation() const { return additiveCameraAnimation; }

    // An object below the upper spine of the arms, where the weapon in hand wants the camera's holder.
    const Ref<Object>& FpsCamPlaceholder() const { return fpsCamPlaceholder; }
    // For trying out where that is: moves the holder there, and tells where it has been moved by hand.
    void SetFPSCameraPosition(const TransformTR& pose);
    TransformTR GetCameraDirectorLocalTR();
    // Takes the place of the camera from a weapon.
    void OnNewWeaponSet(const Ref<WeaponController>& weapon);

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    // The steps.
    void OnLateUpdate() override;
    void OnWeaponSet(const Ref<WeaponController>& weapon) override;
    void OnTpsSpinePostRotation() override {}
    // The view.
    void OnFpsSpinePostRotation() override;
    void OnMovementJump() override;
    void OnMovementLand(float fallDuration) override;

    // Where the steps are in their cycle, and where the walk animation is; 0 to 1.
    float StepProgress() const { return cycleProgress; }
    float WalkProgress() const { return lastTraceProgress; }

    void VisitFields(FieldVisitor& visit) override;

private:
    enum class JumpPhase { Jumped, Landed, NotStated };
    // How the steps stand to the walk animation: in its cycle, at the end of one, or not there yet.
    enum class FootstepTraceState { InProgress, InDeadzone, NotStated, Starting };

    void StepFreely(const Curve& cyclesBySpeed);
    void StepWithAnimation();
    // Follows the walk animation for a frame. False while the animation doesn't lead the steps.
    bool Trace(float speed);
    void StartCycle(float progress);
    void Advance(float cycles);

    void ShakeWithSteps(float deltaTime);
    void TrailBehind(float deltaTime);
    // How far arms and weapon sink now by a jump or a landing.
    float JumpDip();
    void PlaceCamera();

    OffsetPoints offsetPoints;
    ArmsOffsetInfo armsOffsetInfo;
    // Turns with the look: the view trails behind it.
    Ref<Object> fpsDirective;
    // The holder of the first-person camera.
    Ref<Object> fpsCamera;
    FootstepTraceParameters _footstepTraceParameters;
    ArmsAnimationParametres _armsAnimationParametres;

    Ref<MecanimController> mecanimController;
    Ref<MovementController> movementController;
    Ref<PlayerOcclusionController> occlusionController;
    std::vector<Ref<IFootstepListener>> footstepListeners;
    Ref<Object> fpsCamPlaceholder;
    // How much of the steps is seen with the weapon in hand.
    float armsShakeMultiplier = 0;

    // A cycle goes from 0 to 1: the left foot comes down in the middle, the right one at the end.
    float cycleProgress = 0;
    bool leftFootIsNext = true;
    bool isWalking = false;
    float walkStartTime = 0;
    FootstepTraceState traceState = FootstepTraceState::NotStated;
    float lastTraceProgress = 0;
    float deadzoneStartTime = 0;

    JumpPhase jumpPhase = JumpPhase::NotStated;
    float jumpPhaseTime = 0;
    float fallDuration = 0;

    Vector3 prevAngles;
    // How fast the view turns, in degrees a second.
    Vector3 curAngularSpeed;
    // How far the view has swung, as a part of the way to an offset point: to the right, down, and ahead.
    float curHor = 0;
    float curVer = 0;
    float curMov = 0;
    Vector3 stepShake;
    TransformTR additiveCameraAnimation;
};

}  // namespace game
