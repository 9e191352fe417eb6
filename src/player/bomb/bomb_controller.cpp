/*
 * Takes the bomb through its states. SetAsPrimary puts it in the hand and starts TryToSwitch, then
 * ExecuteCommands moves it through Switching to Ready, and Fire leads on to Planting. Letting go
 * of Fire or leaving the site sends it back to TryToSwitch; full progress ends in Plant, which
 * hands the place to BombManager and clears the weapon from the player. PreInitialize has to come
 * first, because the grip, the timings and the offset on the back are read from what it stores.
 */
#include "player/bomb/bomb_controller.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/physics/physics.h"
#include "player/animation/mecanim_controller.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_map.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_lod_group.h"
#include "weapons/bomb_parameters.h"

namespace game {

REGISTER_CLASS(BombController);

// Seconds in which the character's animator is asked again if it hasn't taken the bomb.
static constexpr float TakeCommandWindow = 0.1f;
// Metres below the bomb.
static constexpr float GroundDistance = 2;
// Metres above the feet.
static constexpr float WaistHeight = 1;

// --- its way to a player and back ---

void BombController::PreInitialize(const WeaponAssets& assets) {
    WeaponController::PreInitialize(assets);
    // The cast to a reference throws std::bad_cast if the assets hold parameters of another kind.
    bombParameters = Ref<BombParameters>(&dynamic_cast<BombParameters&>(*assets.WeaponParameters));
    bombMap = GetRequiredComponentInChildren<BombMap>(*this);
    // Read before the bomb is hung anywhere else: GoToHand restores this pose after each stay on
    // the back.
    gripPosition = GetObject().LocalPosition();
    gripRotation = GetObject().LocalRotation();
}

void BombController::Initialize(int ownerId, InventoryItemId skinId) {
    WeaponController::Initialize(ownerId, skinId);
    // In None, ExecuteCommands neither takes the bomb out nor plants it; SetAsPrimary is what gets
    // it going.
    state.SetState(BombState::None, LocalTime());
    progress = 0;
}

void BombController::SetPlayer(const Ref<PlayerController>& player) {
    WeaponController::SetPlayer(player);
    GoToHand();
}

void BombController::OnViewModeSet(ViewMode mode) {
    WeaponController::OnViewModeSet(mode);
    bombMap->SetLayer(GetLayer());
    // HangOnBack depends on the view mode, so a carried bomb has to go through it again when the
    // mode changes.
    if (HandlingState() == WeaponRole::Secondary) HangOnBack();
}

// --- in hand or carried ---

void BombController::SetAsPrimary(float localTime) {
    WeaponController::SetAsPrimary(localTime);
    GoToHand();
    state.SetState(BombState::TryToSwitch, LocalTime());
    LodGroup()->CombineMesh();
}

void BombController::SetAsSecondary() {
    WeaponController::SetAsSecondary();
    HangOnBack();
}

// On the back, a request to show the bomb counts only in third person; the base class decides only
// for the other roles.
void BombController::SetVisible(bool visible) {
    if (HandlingState() == WeaponRole::Secondary) {
        LodGroup()->SetMeshRenderersEnabled(visible && IsTpsViewMode());
    } else {
        WeaponController::SetVisible(visible);
    }
}

void BombController::GoToHand() {
    GetObject().SetParent(Player()->BipedMap()->GetBone(BoneId::RightHand));
    // Position and rotation count from the parent, so they follow SetParent.
    GetObject().SetLocalPosition(gripPosition);
    GetObject().SetLocalRotation(gripRotation);
}

void BombController::HangOnBack() {
    LodGroup()->SetMeshRenderersEnabled(IsTpsViewMode());
    // In first person the bomb is just hidden and stays under its present parent.
    if (!IsTpsViewMode()) return;
    LodGroup()->CombineMesh();
    GetObject().SetParent(Player()->BipedMap()->GetBone(BoneId::Spine2));
    GetObject().SetLocalPosition(bombParameters->Spine2Offset().pos);
    GetObject().SetLocalAngles(bombParameters->Spine2Offset().rot);
}

// --- over time ---

void BombController::ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) {
    WeaponController::ExecuteCommands(flags, deltaTime, localTime);
    // Runs before the state is read below, so a bomb that becomes Ready in this call can start
    // planting in the same call if Fire is held. Progress then grows from the next call on.
    TakeInHand();
    // A bomb that is tried out without a match can't be planted.
    const bool isReady = state.current == BombState::Ready;
    const bool isPlanting = state.current == BombState::Planting;
    if (!BombManager::IsInitialized() || (!isReady && !isPlanting)) return;
    if (isReady) {
        if (flags.Fire && BombManager::Instance()->CanPlantBomb(*this)) StartPlanting();
    } else if (flags.Fire && BombManager::Instance()->IsInBombSite(GetObject())) {
        // Adds the frame's share of the whole: with a duration of 4 s and frames of 0.1 s each
        // call adds 0.025, so planting takes about 40 calls.
        progress += deltaTime / bombParameters->PlantDuration();
        if (progress >= 1) Plant();
    } else {
        // It is taken out anew.
        state.SetState(BombState::TryToSwitch, LocalTime());
        LodGroup()->CombineMesh();
    }
}

// Makes at most one change of state a call. With a TakeDuration of 1 s, BeginTaking is called at
// 0.05 s after the switch, nothing happens at 0.5 s, and the bomb is Ready once more than 1 s has
// passed.
void BombController::TakeInHand() {
    if (state.current == BombState::TryToSwitch) {
        state.SetState(BombState::Switching, LocalTime());
    } else if (state.current == BombState::Switching) {
        const float elapsed = LocalTime() - state.changeTime;
        if (elapsed > bombParameters->TakeDuration()) {
            state.SetState(BombState::Ready, LocalTime());
        } else if (elapsed < TakeCommandWindow) {
            BeginTaking();
        }
    }
}

void BombController::StartPlanting() {
    state.SetState(BombState::Planting, LocalTime());
    Mecanim()->PlantBomb();
    // An attempt that was broken off leaves its progress behind, so each new one starts from zero
    // here.
    progress = 0;
    LodGroup()->SplitMesh();
}

void BombController::Plant() {
    // Whoever looks up holds it above their own head, which isn't the ground.
    Vector3 place = GetObject().Position();
    // With the feet at height 10 and the bomb at 11.7, the ray starts at 11 and reaches down to 9;
    // a bomb held at 10.8 keeps its own height.
    place.y = std::min(place.y, Player()->Transform().Position().y + WaistHeight);
    const std::optional<RayHit> ground =
        Physics::CastRay(place, -Vector3::Up, GroundDistance, Layers::MaskOf(Layers::Default));
    // Leaves before the weapon is cleared, so without ground the player keeps the bomb.
    if (!ground) return LoggerOf<BombController>().Error("Can't plant bomb, invalid place!");
    BombManager::Instance()->PlantBomb(ground->point, Player()->Transform().LocalAngles().y);
    // Gives this back, too.
    Player()->WeaponryController()->ClearByWeaponId(WeaponId());
}

std::shared_ptr<WeaponSnapshot> BombController::GetSnapshot() {
    const auto snapshot = std::make_shared<BombSnapshot>();
    snapshot->state = state.current;
    snapshot->progress = progress;
    snapshot->Events = AnimationController()->GetSyncEvets();
    return snapshot;
}

// Expects a BombSnapshot; the cast throws std::bad_cast for another kind.
void BombController::SetSnapshot(const std::shared_ptr<WeaponSnapshot>& received) {
    WeaponController::SetSnapshot(received);
    const auto& snapshot = dynamic_cast<const BombSnapshot&>(*received);
    progress = snapshot.progress;
    // Sets the state alone: changeTime keeps the moment of the last SetState on this copy.
    state.current = snapshot.state;
    AnimationController()->SetSyncEvents(snapshot.Events);
    // Works on the events stored just above, so the order of the two calls matters.
    AnimationController()->HandleSyncEvents(LocalTime());
}

}  // namespace game
