#include "match/seasonal/flying_snipers_controller.h"

#include "hud/level_up_indicator.h"
#include "matchdata/player_properties_extensions.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_modifiers.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {

REGISTER_CLASS(FlyingSnipersController);

static constexpr int killScore = 2;
static constexpr int jumpKillScore = 3;

void FlyingSnipersController::VisitFields(FieldVisitor& visit) {
    Event2YearsController::VisitFields(visit);
    visit(FIELD(_flyingSnipersSoundEvents));
}

std::vector<WeaponId> FlyingSnipersController::GetWeaponIds() const {
    std::vector<WeaponId> ids = WeaponAssetNames::GetKnifeIds();
    ids.insert(ids.begin(), WeaponId::M40);
    return ids;
}

void FlyingSnipersController::InitMovementModifiers() {
    Event2YearsController::InitMovementModifiers();
    MovementModifiers::Current->Gravity = 4;
    MovementModifiers::Current->JumpSpeed = 6;
    MovementModifiers::Current->IgnoreJumpInaccuracy = true;
}

void FlyingSnipersController::PostInitManagers() {
    Event2YearsController::PostInitManagers();
    LoadSound(_flyingSnipersSoundEvents.JumpKillSoundEvent());
}

void FlyingSnipersController::GivePrimaryWeapon() {
    SetPlayerWeapon(WeaponId::M40);
}

bool FlyingSnipersController::IsLocalPlayerJumping() const {
    return PlayerController() &&
           PlayerController()->MovementController()->CurrentStateEnum() == MovementStateId::Jump;
}

void FlyingSnipersController::AddKillScore(const HitEventArgs&) {
    const bool isJumping = IsLocalPlayerJumping();
    if (isJumping) levelUpIndicator->Show(jumpKillScore);
    PlayerPropertiesExtensions::AddScore(Player(), isJumping ? jumpKillScore : killScore);
}

void FlyingSnipersController::PlayKillSound(const HitEventArgs& kill) {
    if (!IsLocalPlayerJumping()) return Event2YearsController::PlayKillSound(kill);
    PlaySound(_flyingSnipersSoundEvents.JumpKillSoundEvent());
}

void FlyingSnipersController::OnLocalAssist() {
    PlayerPropertiesExtensions::AddScore(Player(), 1);
}

}  // namespace game
