#pragma once

#include "player/controller.h"

namespace game {

class WeaponDropController;
class WeaponParameters;
class WeaponryController;

// Picking up weapons: finds those in the level that the local player can take. One at their feet whose slot
// is free is taken at once; for the others they press a button.
class WeaponPickupController : public Player::Controller {
public:
    // How far away a weapon at their feet may be, in metres.
    static constexpr float PickupDistance = 1;

    // There is a weapon at their feet, in place of one that they carry.
    bool CanTakeNearbyWeapon() const { return bool(nearbyWeapon); }
    void TakeNearbyWeapon();
    // The weapon at their feet; missing when there is none.
    Ref<WeaponParameters> NearbyPickupWeapon() const;

    // There is a weapon farther away that can be taken: the one whose marker they look at.
    bool CanRemotelyTakeWeapon() const { return bool(remoteWeapon); }
    void RemotelyTakeWeapon();
    const Ref<WeaponDropController>& RemoteDroppedWeaponController() const { return remoteWeapon; }

    void OnPreInitialize() override;
    void OnPostInitialize() override;
    void OnUpdate() override;
    void OnReturnToPool() override;

private:
    void ScanDroppedWeapons();
    void Take(Ref<WeaponDropController>& weapon);

    Ref<WeaponryController> weaponryController;
    bool boundToDropManager = false;
    Ref<WeaponDropController> remoteWeapon;
    Ref<WeaponDropController> nearbyWeapon;
};

}  // namespace game
