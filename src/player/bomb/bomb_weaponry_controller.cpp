#include "player/bomb/bomb_weaponry_controller.h"

#include "core/world/component_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/hits/player_hit_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(BombWeaponryController);

void BombWeaponryController::OnPreInitialize() {
    Controller::OnPreInitialize();
    weaponryController = GetRequiredComponent<WeaponryController>(*this);
    hitController = GetRequiredComponent<PlayerHitController>(*this);
}

void BombWeaponryController::OnPostInitialize() {
    Controller::OnPostInitialize();
    boundToBombManager = BombManager::IsInitialized() && IsMine();
    if (boundToBombManager) BombManager::Instance()->BindPlayer(weaponryController, hitController);
}

void BombWeaponryController::OnReturnToPool() {
    Controller::OnReturnToPool();
    if (std::exchange(boundToBombManager, false)) BombManager::Instance()->UnbindPlayer(weaponryController);
}

}  // namespace game
