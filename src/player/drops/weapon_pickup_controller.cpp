#include "player/drops/weapon_pickup_controller.h"

#include "core/world/component_extensions.h"
#include "player/drops/weapon_drop_controller.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/drops/weapon_marker_trigger.h"
#include "player/markers/marker_controls.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(WeaponPickupController);

void WeaponPickupController::OnPreInitialize() {
    Controller::OnPreInitialize();
    weaponryController = GetRequiredComponent<WeaponryController>(*this);
}

void WeaponPickupController::OnPostInitialize() {
    Controller::OnPostInitialize();
    boundToDropManager = IsMine() && WeaponDropManager::IsInitialized();
    if (boundToDropManager) WeaponDropManager::Instance()->BindPlayer(weaponryController);
}

void WeaponPickupController::OnReturnToPool() {
    Controller::OnReturnToPool();
    if (std::exchange(boundToDropManager, false) && WeaponDropManager::IsInitialized()) {
        WeaponDropManager::Instance()->UnbindPlayer(weaponryController);
    }
    remoteWeapon = nullptr;
    nearbyWeapon = nullptr;
}

void WeaponPickupController::OnUpdate() {
    Controller::OnUpdate();
    // Not before they have really spawned.
    if (IsMine() && IsPostInitialized() && WeaponDropManager::IsInitialized()) ScanDroppedWeapons();
}

void WeaponPickupController::ScanDroppedWeapons() {
    WeaponDropManager& drops = *WeaponDropManager::Instance();
    if (drops.InProgress()) return;
    remoteWeapon = nullptr;
    nearbyWeapon = nullptr;

    if (MarkerControls::IsInitialized()) {
        // The one that they looked at last.
        const WeaponMarkerTrigger* latest = nullptr;
        for (const MarkerControls::Active& marker : MarkerControls::Instance()->ActiveTriggers()) {
            const auto* trigger = dynamic_cast<const WeaponMarkerTrigger*>(marker.trigger.OrNull());
            if (!trigger || !trigger->CanTake()) continue;
            if (!latest || trigger->CastHitStartPastTime() < latest->CastHitStartPastTime()) latest = trigger;
        }
        if (latest) remoteWeapon = latest->WeaponDropController();
    }

    const Vector3 feet = Transform().Position();
    float nearest = PickupDistance;
    for (const auto& [id, weapon] : drops.GetDroppedWeapons()) {
        const float distance = Vector3::Distance(feet, weapon->GetObject().Position());
        if (!weaponryController->IsSlotFree(weapon->SlotIndex())) {
            if (distance >= nearest) continue;
            nearbyWeapon = weapon;
            nearest = distance;
        } else if (distance < PickupDistance && !weapon->IsPickUpLocked() &&
                   drops.TakeRule(weapon->WeaponId())) {
            return drops.Take(id);
        }
    }
}

Ref<WeaponParameters> WeaponPickupController::NearbyPickupWeapon() const {
    return nearbyWeapon ? nearbyWeapon->WeaponParameters() : nullptr;
}

void WeaponPickupController::TakeNearbyWeapon() {
    Take(nearbyWeapon);
}

void WeaponPickupController::RemotelyTakeWeapon() {
    Take(remoteWeapon);
}

void WeaponPickupController::Take(Ref<WeaponDropController>& weapon) {
    WeaponDropManager& drops = *WeaponDropManager::Instance();
    if (drops.InProgress()) {
        weapon = nullptr;
    } else {
        drops.Take(weapon->DropId());
    }
}

}  // namespace game
