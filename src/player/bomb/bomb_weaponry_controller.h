#pragma once

#include "player/controller.h"

namespace game {

class PlayerHitController;
class WeaponryController;

// Makes the local player known to the BombManager, if the match has a bomb.
class BombWeaponryController : public Player::Controller {
public:
    void OnPreInitialize() override;
    void OnPostInitialize() override;
    void OnReturnToPool() override;

private:
    Ref<WeaponryController> weaponryController;
    Ref<PlayerHitController> hitController;
    bool boundToBombManager = false;
};

}  // namespace game
