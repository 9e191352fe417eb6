#pragma once

#include "engine/objects/component.h"
#include "inventory/inventory_item_id.h"
#include "player/view_mode.h"
#include "weapons/weapon_id.h"

namespace game {

class BipedMap;
class PlayerController;
class WeaponMap;
class WeaponParameters;
struct WeaponAssets;

}  // namespace game

namespace game::Inventory {

// The base of what sits on a weapon beside its WeaponController and looks after one side of it: sound,
// animation, stickers, the counter of kills. The controller tells all of them, in component order, what
// happens to the weapon. Overrides call their base first.
//
// PreInitialize comes once, with the object. Then for each use: Initialize, OnSetPlayer, OnViewModeSet and
// OnBipedMapSet (these two again whenever they change), SetAsPrimary and SetAsSecondary as it comes to hand
// and goes, OnReturnToPool.
class Controller : public Component {
public:
    virtual void PreInitialize(const WeaponAssets& assets);
    // The owner is who got the weapon first: it stays theirs in other hands.
    virtual void Initialize(int ownerId, InventoryItemId skinId);
    virtual void OnSetPlayer(const Ref<PlayerController>& player);
    // Called when the player changes to first or third person. Exception for ViewMode::None.
    virtual void OnViewModeSet(ViewMode mode);
    virtual void OnBipedMapSet(const Ref<game::BipedMap>& map) { bipedMap = map; }
    virtual void SetAsPrimary() {}
    virtual void SetAsSecondary() {}
    // Owner and parameters stay.
    virtual void OnReturnToPool();

    game::WeaponId WeaponId() const;
    InventoryItemId SkinId() const { return skinId; }
    int OwnerId() const { return ownerId; }
    // The number of the player who holds it; -1 while nobody does.
    int PlayerId() const;
    bool IsFpsViewMode() const { return GetViewMode() == ViewMode::FPS; }

protected:
    // Holder, parameters and the like. Exceptions while they aren't set: "Player is not set" and so on.
    const Ref<PlayerController>& Player() const;
    bool HasPlayer() const { return bool(player); }
    const Ref<game::BipedMap>& BipedMap() const;
    const Ref<game::WeaponMap>& WeaponMap() const;
    ViewMode GetViewMode() const;

    const Ref<game::WeaponParameters>& Parameters() const { return weaponParameters; }

private:
    Ref<game::WeaponParameters> weaponParameters;
    Ref<game::WeaponMap> weaponMap;
    Ref<PlayerController> player;
    Ref<game::BipedMap> bipedMap;
    InventoryItemId skinId = InventoryItemId::None;
    ViewMode viewMode = ViewMode::None;
    int ownerId = 0;
};

}  // namespace game::Inventory
