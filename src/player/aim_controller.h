#pragma once

#include <vector>

#include "player/aim_snapshot.h"
#include "player/aiming_parameters.h"
#include "player/animation/animator_state_listener.h"
#include "player/controller.h"
#include "player/movement/movement_listener.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/occlusion/occlusion_state.h"
#include "player/player_input_message.h"
#include "player/replicated_controller.h"
#include "player/spine_post_rotation_listener.h"
#include "player/timed_state.h"
#include "player/value_blender.h"
#include "player/weapons/weapon_set_listener.h"

namespace game {

class MecanimController;
class MovementController;
class PlayerController;

// Where a player looks, and how the body follows. The look of the own player turns within the frame of the
// input. After the animator has posed the body, one pass a frame bends it to the aim: in first person the
// arms stand before the eyes, in third person spine and head turn.
//
// In a player's template it stands before the MovementController, whose first event it hears.
class AimController : public Player::Controller,
                      public IReplicatedController<AimSnapshot, PlayerInputMessage>,
                      public IMovementListener,
                      public IWeaponSetListener,
                      public IAnimatorStateListener,
                      public IOcclusionHandler {
public:
    // --- the look: pitch (positive down), yaw, 0, in degrees ---

    Vector3 GetRotation() const { return {aimingData.viewPitch.x, aimingData.bodyYaw.y, 0}; }
    // Turns the player at once.
    void SetRotation(Vector3 angles);

    // --- the player's clock, in seconds ---

    // Of the last command or snapshot, and the step of the last command.
    float LocalTime() const { return localTime; }
    float DeltaTime() const { return deltaTime; }
    // Whether the spine has been turned for that moment of the clock.
    bool IsSpineFPSRotationApplied(float time) const;
    bool IsSpineTPSotationApplied(float time) const;

    // The weapon in hand is held as it will be, without the way there.
    void ResetWeaponSwitchBlending();

    // --- commands and snapshots ---

    void ExecuteCommands(const PlayerInputMessage& input, float deltaTime, float localTime) override;
    const AimSnapshot& GetSnapshot() override;
    void SetSnapshot(const AimSnapshot& snapshot) override;

    // --- a player's life, and what its other parts tell ---

    void OnPreInitialize() override;
    void OnInitialize(game::Team team) override;
    void OnReturnToPool() override;
    void PrepareCharacterBipedMap(const Ref<game::BipedMap>& map) override;
    void OnBipedMapSet(const Ref<game::BipedMap>& map) override;
    void OnViewModeSet(game::ViewMode mode) override;
    void OnMovementInit() override;
    void OnMovementJump() override;
    void OnMovementLand(float fallDuration) override;
    void OnMovementCrouch() override;
    void OnMovementStand() override;
    void OnWeaponSet(const Ref<WeaponController>& weapon) override;
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override {}
    void OnOcclusionBecameVisible() override { visibility = OcclusionState::Visible; }
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override { visibility = OcclusionState::Invisible; }

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
