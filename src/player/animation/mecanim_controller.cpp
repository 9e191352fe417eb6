/*
 * Turns calls from weapons, aim and movement into triggers and numbers on an animator, and reads
 * the weapon layer back to answer what is in hand. ExecuteCommands marks the player as driven
 * here, and the next OnLateUpdate records the layer changes; SetSnapshot marks them as
 * synchronized and has mecanimSync apply the record. The later of these two calls decides
 * syncMode, which also picks where GetAnimatorStateInfo looks. Triggers and numbers have no effect
 * until OnBipedMapSet has supplied the animator.
 */
#include "player/animation/mecanim_controller.h"

#include <utility>

#include "core/world/component_extensions.h"
#include "player/angle_math.h"
#include "player/occlusion/player_occlusion_controller.h"

namespace game {

REGISTER_CLASS(MecanimController);

void MecanimController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(config));
}

// --- a player's life ---

void MecanimController::OnPreInitialize() {
    Controller::OnPreInitialize();
    occlusionController = Find<PlayerOcclusionController>();
    mecanimSync.Configure(config);
    // The listeners are gathered only here, so a component that joins the object afterwards isn't
    // told about the animator.
    animatorListeners = GetObject().FindAll<IAnimatorStateListener>();
}

void MecanimController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    // Keeps a new life from inheriting the last one's role: until commands or a snapshot come,
    // OnLateUpdate doesn't tell that the state is set, and questions about layers go to the
    // animator itself.
    syncMode = SyncMode::NotStated;
}

void MecanimController::Prepare(const Ref<BipedMap>& map) {
    const Ref<Animator> added = map->GetObject().Add<Animator>();
    added->SetRig(config->avatar);
    added->SetStateMachine(config->animatorController);
}

void MecanimController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    // The map must already carry an Animator, such as the one that Prepare adds.
    animator = GetRequiredComponent<Animator>(*map);
    animator->SetStateMachine(config->animatorController);
    animator->SetEnabled(true);
    mecanimSync.SetAnimator(animator);
}

void MecanimController::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    SetViewType();
    // Comes after SetViewType so that this step of zero seconds already sees the new ViewType.
    if (animator) animator->Advance(0);
    mecanimSync.RemapEnabled = mode == ViewMode::TPS;
}

void MecanimController::SetViewType() {
    SetNumber("ViewType", IsFpsViewMode() ? 0 : 1);
}

void MecanimController::OnOcclusionBecameVisible() {
    if (animator) animator->SetEnabled(true);
    SetViewType();
}

void MecanimController::OnOcclusionBecameInvisible() {
    if (animator) animator->SetEnabled(false);
}

bool MecanimController::IsVisible() const {
    // Without an occlusion controller the player counts as visible, so shots and listeners go on
    // as usual.
    return !occlusionController || occlusionController->IsVisible();
}

// --- commands and snapshots ---

void MecanimController::ExecuteCommands(const MecanimInputs& inputs, float deltaTime, float time) {
    // Only takes notes; the tracking waits for OnLateUpdate. Several commands in one frame
    // therefore lead to a single tracking, with the time of the last.
    localTime = time;
    isTracking = true;
    syncMode = SyncMode::Driven;
}

void MecanimController::OnLateUpdate() {
    if (std::exchange(isTracking, false)) mecanimSync.TrackLayerChanges(localTime);
    // Runs before the listeners are told, and also while the player can't be seen.
    OnLateUpdateBuffer();
    OnLateUpdateBuffer.Clear();
    if (IsVisible()) {
        for (const Ref<IAnimatorStateListener>& listener : animatorListeners) listener->OnAnimatorUpdated();
    }
    // Doesn't depend on visibility. For a synchronized player SetSnapshot tells it instead, so it
    // isn't repeated here in frames without a snapshot.
    if (syncMode == SyncMode::Driven) TellStateSet();
}

void MecanimController::TellStateSet() {
    for (const Ref<IAnimatorStateListener>& listener : animatorListeners) listener->OnAnimatorStateSet();
}

const MecanimSnapshot& MecanimController::GetSnapshot() {
    // Fills the same member each time, so what an earlier call returned changes with it.
    mecanimSync.CaptureRecord(snapshot.record);
    return snapshot;
}

void MecanimController::SetSnapshot(const MecanimSnapshot& state) {
    // The mode is set and the record applied before the listeners are told, so that one that asks
    // GetAnimatorStateInfo gets the layers of this snapshot.
    syncMode = SyncMode::Synchronized;
    mecanimSync.ApplyRecord(state.record, IsVisible());
    TellStateSet();
}

// --- parameters ---

void MecanimController::SetTrigger(NameHash name) {
    if (animator) animator->SetTrigger(name);
}

void MecanimController::SetNumber(NameHash name, float value) {
    if (animator) animator->SetFloat(name, value);
}

void MecanimController::SetShooting() {
    if (!animator || !IsVisible()) return;
    // A trigger stays set until a transition uses it, so a FinishReload left over from a reload
    // could otherwise still take effect after the shot.
    animator->ResetTrigger("FinishReload");
    animator->SetTrigger("Shoot");
}

void MecanimController::SwitchWeapon(int weaponNumber) {
    SetNumber("WeaponNO", float(weaponNumber));
    SetTrigger("TakeWeapon");
}

void MecanimController::SetWeaponNO(int weaponNumber) {
    if (IsVisible()) SetNumber("WeaponNO", float(weaponNumber));
}

void MecanimController::SetMoveDir(Vector2 direction) {
    SetNumber("Horizontal", direction.x);
    SetNumber("Vertical", direction.y);
    SetNumber("Magnitude", direction.Length());
    // Measured from the steps to straight ahead, which makes the right side positive: steps to the
    // right, (1, 0), give 90.
    SetNumber("DirAng", AngleMath::SignedAngle(direction, {0, 1}));
}

void MecanimController::SetRotating(float angle) {
    SetTrigger("ToRotate");
    SetNumber("RotAngle", angle);
}

// --- the weapon layer ---

namespace {

bool Is(const Animator::StateInfo& state, std::string_view prefix, std::string_view weaponName) {
    // The hash of the prefix is carried on over the weapon's name, which must give the hash of the
    // state's whole name.
    return state.Is(NameHash(prefix) + weaponName);
}

}  // namespace

Animator::StateInfo MecanimController::Present() const {
    return animator ? animator->CurrentState(weaponLayer) : Animator::StateInfo();
}

Animator::StateInfo MecanimController::Coming() const {
    // IsWeaponChanging is false without an animator, so the next state is not asked of an empty
    // reference.
    return IsWeaponChanging() ? animator->NextState(weaponLayer) : Present();
}

bool MecanimController::IsWeaponChanging() const {
    return animator && animator->IsInTransition(weaponLayer);
}

bool MecanimController::IsIdlingWeapon(std::string_view weaponName) const {
    return !IsWeaponChanging() && Is(Present(), "Idle_", weaponName);
}

bool MecanimController::IsIdlingOrInspectWeapon(std::string_view weaponName) const {
    return IsIdlingWeapon(weaponName) || (!IsWeaponChanging() && Is(Present(), "Inspect_", weaponName));
}

bool MecanimController::IsSwitchingWeapon(std::string_view weaponName) const {
    return Is(Coming(), "Take_", weaponName);
}

bool MecanimController::IsReloadingWeapon(std::string_view weaponName) const {
    return Is(Coming(), "Reload_", weaponName);
}

bool MecanimController::IsHoldingWeapon(std::string_view weaponName) const {
    // Looks at the present state and not the coming one: during a transition the weapon that is
    // being left still counts as held.
    const Animator::StateInfo state = Present();
    for (const char* prefix :
         {"Idle_", "Reload_", "Shoot_", "Take_", "Plant_", "Hit1_", "Hit2_", "AimingIdle_"}) {
        if (Is(state, prefix, weaponName)) return true;
    }
    return false;
}

bool MecanimController::IsStartingWeaponSwitch(std::string_view weaponName) const {
    // On the way from another weapon the present state is still the old one's, so the second half
    // holds. The first half adds a transition into the Take_ state while the present state already
    // belongs to the same weapon.
    return (IsWeaponChanging() && IsSwitchingWeapon(weaponName)) || !IsHoldingWeapon(weaponName);
}

MecanimLayerState MecanimController::GetAnimatorStateInfo(int layer) const {
    // After a snapshot the answer is what was received, even where the animator itself, switched
    // off while hidden, plays something else.
    return syncMode == SyncMode::Synchronized ? mecanimSync.GetLayerState(layer)
                                              : GetAnimatorStatLocalInfo(layer);
}

MecanimLayerState MecanimController::GetAnimatorStatLocalInfo(int layer) const {
    MecanimLayerState state;
    if (!animator) return state;
    const Animator::StateInfo playing = animator->CurrentState(layer);
    // Only layer, state and progress are filled in; enter time, speed and transition keep their
    // zeros.
    state.layerIndex = layer;
    state.stateHash = playing.name.value;
    state.normalizedTime = playing.normalizedTime;
    return state;
}

}  // namespace game
