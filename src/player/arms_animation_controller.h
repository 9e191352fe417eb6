#pragma once

#include <vector>

#include "player/animation/damped_spring.h"
#include "player/arms_animation_parameters.h"
#include "player/controller.h"
#include "player/footstep_listener.h"
#include "player/movement/movement_listener.h"
#include "player/spine_post_rotation_listener.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class AimController;
class MecanimController;
class MovementController;
class PlayerController;
class PlayerOcclusionController;
class WeaponAnimationParameters;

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

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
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
    // How far the view sinks now by a jump or a landing.
    float JumpDip();
    void PlaceCamera();

    ArmsOffsetInfo armsOffsetInfo;
    FootstepTraceParameters _footstepTraceParameters;
    ArmsAnimationParametres _armsAnimationParametres;

    Ref<PlayerController> playerController;
    Ref<AimController> aimController;
    Ref<MecanimController> mecanimController;
    Ref<MovementController> movementController;
    Ref<PlayerOcclusionController> occlusionController;
    std::vector<Ref<IFootstepListener>> footstepListeners;
    // The animation parameters of the weapon in hand.
    Ref<WeaponAnimationParameters> weaponAnimation;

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

    Vector3 lastLook;
    // How fast the view turns, in degrees a second.
    Vector3 angularSpeed;
    // How far the view has swung, as a part of a full swing: to the right, down, ahead, with steps to the
    // side, and with a jump or a landing.
    DampedSpring<float> horizontal;
    DampedSpring<float> vertical;
    DampedSpring<float> ahead;
    DampedSpring<float> aside;
    DampedSpring<float> dipped;
    Vector3 stepShake;
    TransformTR additiveCameraAnimation;
};

}  // namespace game
