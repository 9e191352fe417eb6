#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/base/event.h"
#include "player/animation/animator_state_listener.h"
#include "player/animation/mecanim_inputs.h"
#include "player/animation/mecanim_snapshot.h"
#include "player/animation/mecanim_state_synchronizer.h"
#include "player/controller.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/replicated_controller.h"

namespace game {

class PlayerOcclusionController;
enum class MovementStateId : uint8_t;

// The character animation of a player: drives the animator of their body, or of their arms in first person.
// On their own client movement, aim and weapons say what happens, and the state machine makes of it what is
// seen; the others play that back.
//
// Without a body everything here is ignored, and questions are answered as for an animator that does nothing.
class MecanimController : public Player::Controller,
                          public IReplicatedController<MecanimSnapshot, MecanimInputs>,
                          public IOcclusionHandler {
public:
    // --- from the weapons ---

    void SetReloading() { SetTrigger("Reload"); }
    // Reload round by round: one cartridge after the other, and the end of it.
    void InsertRound() { SetTrigger("InsertRound"); }
    void FinishReload() { SetTrigger("FinishReload"); }
    void SetInspecting() { SetTrigger("Inspect"); }
    void SetInspectingBonus() { SetTrigger("BonusInspect"); }
    void SetAiming() { SetTrigger("Aim"); }
    void CancelAiming() { SetTrigger("CancelAiming"); }
    void SetAimingState(bool aiming) { SetNumber("Aiming", aiming); }
    // Plays the shot. Does nothing while the player can't be seen.
    void SetShooting();
    // Which of several strikes or throws.
    void SetShootType(int type) { SetNumber("ShootType", float(type)); }
    void SetReadyToThrow() { SetTrigger("ReadyGrenade"); }
    void PlantBomb() { SetTrigger("Plant"); }
    // Takes an item in hand, by its number in the animator. SetWeaponNO shows it without taking it in hand
    // anew, and only while the player can be seen.
    void SwitchWeapon(int weaponNumber);
    void SetWeaponNO(int weaponNumber);
    void SetRecoilProgress(float value) { SetNumber("Recoil", value); }

    // --- from aim and movement ---

    void SetArmsOffsetCoeff(float value) { SetNumber("ArmsOffset", value); }
    void SetStandCoeff(float value) { SetNumber("StandType", value); }
    void SetJumpCoeff(float value) { SetNumber("JumpCoeff", value); }
    void SetTargetDirectionMagnitude(float value) { SetNumber("TargetDirMagn", value); }
    void SetMovementState(MovementStateId state) { SetNumber("StateNo", float(state)); }
    // The direction of the steps against the body: x to the right, y ahead.
    void SetMoveDir(Vector2 direction);
    void SetUpwardSpeed(float value) { SetNumber("UpSpeed", value); }
    void SetEstimatedLandTime(float value) { SetNumber("EstLandTime", value); }
    void SetCrouchIdle(bool value) { SetNumber("ToCrouchIdle", value); }
    // Turns on the spot, by so many degrees.
    void SetRotating(float angle);

    // --- what it plays ---

    // How far the legs are in their two steps, 0 to 1.
    float GetWalkAnimationProgress() const { return animator ? animator->GetFloat("IsRU") : 0; }

    // Whether the weapon layer rests in the hold of that item, by its name in the state machine. In a
    // transition it neither idles nor inspects.
    bool IsIdlingWeapon(std::string_view weaponName) const;
    bool IsIdlingOrInspectWeapon(std::string_view weaponName) const;
    // True also while the weapon layer is only on the way there.
    bool IsSwitchingWeapon(std::string_view weaponName) const;
    bool IsReloadingWeapon(std::string_view weaponName) const;
    bool IsHoldingWeapon(std::string_view weaponName) const;
    // The weapon is being taken out, or something else is still in hand.
    bool IsStartingWeaponSwitch(std::string_view weaponName) const;

    // What a layer plays, or is to play after a snapshot. All zero when that isn't known.
    MecanimLayerState GetAnimatorStateInfo(int layer) const;
    // What a layer really plays on this client.
    MecanimLayerState GetAnimatorStatLocalInfo(int layer) const;

    // What is added here is called once, in the next OnLateUpdate, when the bones have their places. What
    // such a call adds is lost.
    Event<> OnLateUpdateBuffer;
    const Ref<Animator>& CharacterAnimator() const { return animator; }

    void ExecuteCommands(const MecanimInputs& inputs, float deltaTime, float localTime) override;
    const MecanimSnapshot& GetSnapshot() override;
    void SetSnapshot(const MecanimSnapshot& snapshot) override;

    // --- hooks ---

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnLateUpdate() override;
    void PrepareArmsBipedMap(const Ref<BipedMap>& arms) override { Prepare(arms); }
    void PrepareCharacterBipedMap(const Ref<BipedMap>& character) override { Prepare(character); }
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    void OnViewModeSet(ViewMode mode) override;
    void OnOcclusionBecameVisible() override;
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // The layer of arms and weapon.
    static constexpr int weaponLayer = 1;

    void SetTrigger(NameHash name);
    // Sets a parameter of the animator: a float, an integer or a bool.
    void SetNumber(NameHash name, float value);
    void SetViewType();
    void Prepare(const Ref<BipedMap>& map);
    bool IsVisible() const;
    void TellStateSet();

    // The weapon layer's state, and the one that it is on its way to if it is.
    bool IsWeaponChanging() const;
    Animator::StateInfo Present() const;
    Animator::StateInfo Coming() const;

    Ref<PlayerMecanimConfig> config;

    Ref<PlayerOcclusionController> occlusionController;
    std::vector<Ref<IAnimatorStateListener>> animatorListeners;
    Ref<Animator> animator;
    MecanimStateSynchronizer mecanimSync;
    // Who drives the animator in this life.
    enum class SyncMode { Driven, Synchronized, NotStated };
    SyncMode syncMode = SyncMode::NotStated;
    // Commands have come since the last late update.
    bool isTracking = false;
    float localTime = 0;
    MecanimSnapshot snapshot;
};

}  // namespace game
