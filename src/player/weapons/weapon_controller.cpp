#include "player/weapons/weapon_controller.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "player/animation/mecanim_controller.h"
#include "player/biped_map.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/weapons/accuracy_data.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_component.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_controller.h"
#include "player/weapons/weapon_snapshot.h"
#include "player/weapons/weapon_sound_controller.h"
#include "player/weapons/weapon_stat_track_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

// Steps of time are never quite 0, and a long silence counts as this many seconds.
static constexpr float SmallestStep = 0.00001f;
static constexpr float LongestStep = 0.5f;
// The layer of the character's animator for arms and upper body.
static constexpr int UpperBodyLayer = 1;

InventoryItemId WeaponController::SkinId() const {
    return materialController->SkinId();
}

bool WeaponController::IsOwnerMe() const {
    return player && ownerId == player->PlayerId();
}

// --- its way to a player and back ---

void WeaponController::PreInitialize(const WeaponAssets& assets) {
    weaponParameters = assets.WeaponParameters;
    animationParameters = assets.AnimationParameters;
    weaponId = weaponParameters->Id();
    const bool borrows = !weaponParameters->CustomAnimationName().empty();
    animationWeaponName = borrows ? weaponParameters->CustomAnimationName() : weaponParameters->Name();
    animationWeaponId = borrows ? weaponParameters->CustomAnimationWeaponId() : weaponId;

    lodGroup = GetRequiredComponent<WeaponLodGroup>(*this);
    weaponMap = GetRequiredComponent<game::WeaponMap>(*this);
    weaponMap->FindParts();
    components = GetObject().FindAll<Inventory::Controller>();
    for (const auto& component : components) component->PreInitialize(assets);
    // These two look after themselves, but no weapon is without them.
    GetRequiredComponent<WeaponSoundController>(*this);
    GetRequiredComponent<WeaponStatTrackController>(*this);
    animationController = GetRequiredComponent<WeaponAnimationController>(*this);
    materialController = GetRequiredComponent<WeaponMaterialController>(*this);
    materialController->PreInitialize(weaponId);
}

void WeaponController::Initialize(int owner, InventoryItemId skinId) {
    ownerId = owner;
    localTime = 0;
    deltaTime = SmallestStep;
    for (const auto& component : components) component->Initialize(owner, skinId);
    materialController->Initialize(skinId);
}

void WeaponController::SetPlayer(const Ref<PlayerController>& value) {
    handlingState = WeaponRole::NotStated;
    player = value;
    localTime = player->LocalTime();
    mecanimController = player->MecanimController();
    for (const auto& component : components) component->OnSetPlayer(player);
    OnViewModeSet(player->ViewMode());
    OnBipedMapSet(player->BipedMap());
    // The model's own placement is that of its grip in the hand.
    GetObject().SetParent(player->BipedMap()->GetBone(BoneId::RightHand));
}

void WeaponController::OnViewModeSet(ViewMode mode) {
    if (mode == ViewMode::None) throw Exception("Invalid view mode");
    viewMode = mode;
    weaponMap->SetLayer(GetLayer());
    lodGroup->SetLayer(IsFpsViewMode() ? 0 : 1);
    for (const auto& component : components) component->OnViewModeSet(mode);
    materialController->UpdateMaterial();
}

void WeaponController::OnBipedMapSet(const Ref<BipedMap>& map) {
    for (const auto& component : components) component->OnBipedMapSet(map);
}

void WeaponController::OnReturnToPool() {
    for (const auto& component : components) component->OnReturnToPool();
    materialController->OnReturnToPool();
    pendingTpsRotationAction = nullptr;
    pendingFpsRotationAction = nullptr;
    forcedAnimationPending = false;
    player = nullptr;
}

// --- in hand or carried ---

void WeaponController::SetAsPrimary(float time) {
    localTime = time;
    handlingState = WeaponRole::Primary;
    for (const auto& component : components) component->SetAsPrimary();
    SetActive(true);
}

void WeaponController::SetAsSecondary() {
    handlingState = WeaponRole::Secondary;
    for (const auto& component : components) component->SetAsSecondary();
    SetActive(false);
}

bool WeaponController::BeginTaking() {
    if (mecanimController->IsSwitchingWeapon(animationWeaponName)) return true;
    mecanimController->SwitchWeapon(int(animationWeaponId));
    return false;
}

void WeaponController::SetActive(bool value) {
    if (active == value) return;
    active = value;
    animationController->SetActive(value);
    lodGroup->SetMeshRenderersEnabled(value);
}

void WeaponController::SetVisible(bool visible) {
    if (visible && handlingState != WeaponRole::Primary) return;
    SetActive(visible);
    animationController->SetVisible(visible);
}

// --- over time ---

void WeaponController::ExecuteCommands(const WeaponInputFlags& flags, float step, float time) {
    inputFlags = flags;
    localTime = time;
    deltaTime = step;
}

void WeaponController::SetSnapshot(const std::shared_ptr<WeaponSnapshot>& snapshot) {
    const float time = snapshot->Time;
    deltaTime = localTime < SmallestStep ? SmallestStep : std::min(time - localTime, LongestStep);
    localTime = time;
}

void WeaponController::OnAnimatorStateSet() {
    const MecanimLayerState& state = mecanimController->GetAnimatorStateInfo(UpperBodyLayer);
    const bool forced =
        IsFpsViewMode() ? animationParameters->ForceUpdate : animationParameters->ForceUpdateInTpsView;
    // The state of another client arrives by leaps; this one's animator smooths it, later in the frame.
    forcedAnimationPending = state.fromSnapshot && forced;
    if (!forcedAnimationPending) PlayAnimation(state, !state.fromSnapshot);
}

void WeaponController::OnAnimatorUpdated() {
    if (!std::exchange(forcedAnimationPending, false)) return;
    PlayAnimation(mecanimController->GetAnimatorStatLocalInfo(UpperBodyLayer), true);
}

void WeaponController::PlayAnimation(const MecanimLayerState& state, bool evaluateNow) {
    animationController->Play(state.stateHash, state.normalizedTime,
                              player->PlayerOcclusionController()->IsVisible(), deltaTime, localTime,
                              evaluateNow);
}

void WeaponController::RunOnce(std::function<void()>& action) {
    if (const auto pending = std::exchange(action, nullptr)) pending();
}

AccuracyData WeaponController::GetAccuracyData() const {
    return {};
}

// --- kits ---

void KitController::SetAsPrimary(float) {
    throw NotImplementedException("A kit is never in hand");
}

void KitController::SetAsSecondary() {
    throw NotImplementedException("A kit is never in hand");
}

}  // namespace game
