#pragma once

#include <vector>

#include "player/aim/aim_snapshot.h"
#include "player/aim/aiming_parameters.h"
#include "player/aim/player_input_message.h"
#include "player/aim/spine_post_rotation_listener.h"
#include "player/animation/animator_state_listener.h"
#include "player/animation/damped_spring.h"
#include "player/controller.h"
#include "player/movement/movement_listener.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/replicated_controller.h"
#include "player/value_blender.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class MecanimController;
class MovementController;
class TrunkWeight;

// The aim of a player: where they look (mouse look, view angles), and how spine and head follow. The own
// player's view turns within the frame of the input. After the animator has posed the body, one pass a frame
// bends it to the aim: in first person the arms stand before the eyes, in third person spine and head turn.
class AimController : public Player::Controller,
                      public IReplicatedController<AimSnapshot, PlayerInputMessage>,
                      public IMovementListener,
                      public IWeaponSetListener,
                      public IAnimatorStateListener,
                      public IOcclusionHandler {
public:
    // --- the look: pitch (positive down), yaw, 0, in degrees ---

    Vector3 GetRotation() const { return {aimingData.viewPitch, aimingData.bodyYaw, 0}; }
    // Turns the player at once.
    void SetRotation(Vector3 angles);

    // --- the player's clock, in seconds ---

    // The player's clock at the last command or snapshot, and the length of the last command's step.
    float LocalTime() const { return localTime; }
    float DeltaTime() const { return deltaTime; }
    // Whether the spine has been turned for that moment of the clock.
    bool IsSpineFPSRotationApplied(float time) const;
    bool IsSpineTPSotationApplied(float time) const;

    // Holds the weapon in hand at once as it will be held, without the way there.
    void ResetWeaponSwitchBlending();

    // The player has fired just now: others see the shoulder give way.
    void Recoil();

    // --- commands and snapshots ---

    void ExecuteCommands(const PlayerInputMessage& input, float deltaTime, float localTime) override;
    const AimSnapshot& GetSnapshot() override;
    void SetSnapshot(const AimSnapshot& snapshot) override;

    // --- a player's life, and what its other parts tell ---

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnReturnToPool() override;
    void PrepareCharacterBipedMap(const Ref<BipedMap>& map) override;
    void OnMovementJump() override { SetCrouched(false); }
    void OnMovementLand(float fallDuration) override;
    void OnMovementCrouch() override { SetCrouched(true); }
    void OnMovementStand() override { SetCrouched(false); }
    void OnWeaponSet(const Ref<WeaponController>& weapon) override;
    // The pass that bends the body.
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override {}
    void OnOcclusionBecameVisible() override { isVisible = true; }
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override { isVisible = false; }

    void VisitFields(FieldVisitor& visit) override;

private:
    void RecordSample();
    void ApplyRotation();
    void UpdateWeaponOffset();
    // The eyes go down with the knees (crouching), or up.
    void SetCrouched(bool value);
    void BendArms();
    // How far the eyes are still below where the feet have got, after so many seconds more: steps and stairs
    // are climbed smoothly.
    float FollowSteps(float seconds);
    void BendCharacter();
    // Whoever runs leans ahead or to the side and carries the weapon along with each step, and whoever stands
    // breathes. Only others see it: degrees.
    Vector3 StepSwing() const;
    // Spreads the angles (x pitch, y yaw) over both bones of the spine, and bends it to the side until the weapon
    // leans as far as z says.
    void BendSpine(Vector3 angles);
    void TurnHead();
    // Where the weapon points when the upper spine stands so.
    Quaternion WeaponDirection(const Quaternion& upperSpine) const;

    // How far up and down players can look, in degrees; up is positive.
    float minimumX = -80;
    float maximumX = 80;
    // Turns up and down with the eyes, and has the cameras and the director below it.
    Ref<Object> FPSP_go;
    // Where the arms' upper spine is in first person. The weapon in hand gives it its angles.
    Ref<Object> spineDirector;
    // Which way the head looks, from its bone.
    Vector3 _headDirectiveAngles;
    AimingParameters aimingParameters;
    TuningParams tuningParams;

    Ref<MecanimController> mecanimController;
    Ref<MovementController> movementController;
    Ref<TrunkWeight> trunkWeight;
    std::vector<Ref<ISpinePostRotationListener>> spineListeners;

    AimState aimingData;
    AimSnapshot snapshot;
    FloatSampleChannel sampleChannel{AimSnapshot::ChannelCount};
    float localTime = 0;
    float deltaTime = 0;
    bool isVisible = true;
    // True from a command or snapshot until the pass that bends the body.
    bool viewPassPending = false;
    float lastFpsSpineTime = 0;
    float lastTpsSpineTime = 0;
    // How far the last shots have thrown the chest back, in degrees, and when the last one was.
    DampedSpring<float> recoil;
    float firedTime = -1;
    // Where the eyes take the feet to be.
    float followedHeight = 0;

    // How the weapon in hand is held standing and crouching: as the one before, as it will be, and now.
    struct Hold {
        TransformTR from;
        TransformTR target;
        TransformTR current;

        void Change(const TransformTR& next, bool atOnce);
    };
    Hold standingOffset;
    Hold crouchingOffset;
    float weaponSetTime = 0;
    // A life's first weapon is held at once.
    bool hasWeaponOffsets = false;

    bool isCrouched = false;
    ValueBlender stanceOffsetBlender;
    ValueBlender landOffsetBlender;
};

}  // namespace game
