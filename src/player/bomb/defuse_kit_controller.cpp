#include "player/bomb/defuse_kit_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/objects/loop.h"
#include "player/bomb/bomb_manager.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_animation_event_controller.h"
#include "player/weapons/weapon_assets.h"
#include "weapons/defuse_kit_parameters.h"

namespace game {

REGISTER_CLASS(DefuseKitController);

void DefuseKitController::PreInitialize(const WeaponAssets& assets) {
    KitController::PreInitialize(assets);
    kitParameters = Ref<DefuseKitParameters>(&dynamic_cast<DefuseKitParameters&>(*assets.WeaponParameters));
}

void DefuseKitController::Initialize(int ownerId, InventoryItemId skinId) {
    KitController::Initialize(ownerId, skinId);
    progress = 0;
    state = DefuseKitState::None;
}

void DefuseKitController::ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) {
    KitController::ExecuteCommands(flags, deltaTime, localTime);
    if (!BombManager::IsInitialized()) return;
    BombManager& bomb = *BombManager::Instance();
    // What this client has asked for is still on its way.
    if (bomb.IsDefuseLock()) return;
    const float distance = kitParameters->DefuseDistance();
    if (flags.Action) {
        if (state == DefuseKitState::None) {
            if (!bomb.IsSapperMe()) return bomb.StartDefuse(distance, kitParameters->DefuseDuration());
            SetState(DefuseKitState::Defusing);
            progress = 0;
            return;
        }
        if (bomb.CanDefuse(distance) && bomb.IsSapperMe()) {
            progress = (Time::Now() - bomb.DefuseStartTime()) / kitParameters->DefuseDuration();
            return;
        }
    } else {
        if (!bomb.IsSapperMe()) return;
        // Also when the button was let go before the answer came.
        SetState(DefuseKitState::Defusing);
    }
    bomb.BreakDefuse();
    SetState(DefuseKitState::None);
}

void DefuseKitController::SetState(DefuseKitState value) {
    const bool begins = value == DefuseKitState::Defusing && state == DefuseKitState::None;
    state = value;
    if (begins) AnimationController()->EventController()->CallEvent(WeaponAnimationEventType::GunLock1);
}

std::shared_ptr<WeaponSnapshot> DefuseKitController::GetSnapshot() {
    const auto snapshot = std::make_shared<DefuseKitSnapshot>();
    snapshot->state = state;
    snapshot->progress = progress;
    return snapshot;
}

void DefuseKitController::SetSnapshot(const std::shared_ptr<WeaponSnapshot>& received) {
    KitController::SetSnapshot(received);
    const auto& snapshot = dynamic_cast<const DefuseKitSnapshot&>(*received);
    progress = snapshot.progress;
    SetState(snapshot.state);
}

bool DefuseKitController::CanPerformAction() const {
    return BombManager::IsInitialized() &&
           BombManager::Instance()->CanDefuse(kitParameters->DefuseDistance());
}

float DefuseKitController::GetProgressTime() const {
    return kitParameters->DefuseDuration() - (Time::Now() - BombManager::Instance()->DefuseStartTime());
}

std::string DefuseKitController::GetProgressDisplayName() const {
    return LocalizedTexts::DefuseKit::DefusingProgressName();
}

}  // namespace game
