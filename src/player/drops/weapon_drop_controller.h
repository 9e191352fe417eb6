#pragma once

#include "engine/objects/component.h"
#include "engine/physics/contact.h"
#include "engine/sound/sound_event.h"
#include "inventory/inventory_item_id.h"
#include "player/drops/weapon_drop_message.h"
#include "player/occlusion/occlusion_handler.h"

namespace game {

class RigidBody;
class WeaponDropParameters;
class WeaponLodGroup;
class WeaponMarkerTrigger;
class WeaponMaterialController;
class WeaponOcclusionController;
class WeaponParameters;

// A dropped weapon, which lies in the level or is on its way there. It stands on a copy of the weapon's
// model, from the WeaponDropPool.
class WeaponDropController : public Component, public ContactListener, public IOcclusionHandler {
public:
    // Called once, when the object is made.
    void PreInitialize(const Ref<game::WeaponParameters>& weapon, const WeaponDropParameters& parameters);
    // Called for each drop, before the object is activated.
    void Initialize(int dropId, InventoryItemId skinId);
    // Places and launches it.
    void Drop(const WeaponDropMessage& record);
    void OnReturnToPool();

    // Plays the sound of taking it, unless the player is too far away to hear it.
    void PlayTakeSound() const;
    // Whether the weapon has just been dropped: nobody picks it up by walking over it then.
    bool IsPickUpLocked() const;

    const Ref<game::WeaponParameters>& WeaponParameters() const { return weaponParameters; }
    game::WeaponId WeaponId() const { return weaponId; }
    uint8_t SlotIndex() const { return WeaponIdExtensions::GetSlot(weaponId); }
    // The weapon's number among the drops of the round, the same on every client.
    int DropId() const { return dropId; }
    InventoryItemId SkinId() const { return skinId; }
    // The message that brought it here.
    const WeaponDropMessage& DropData() const { return dropData; }

    void OnContact(const Contact& contact) override;
    // Brings a weapon that has fallen out of the level back to where it was dropped.
    void OnPhysicsStep() override;
    void OnOcclusionBecameVisible() override;
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override;

private:
    Ref<game::WeaponParameters> weaponParameters;
    game::WeaponId weaponId{};
    Ref<RigidBody> body;
    Ref<WeaponLodGroup> lodGroup;
    Ref<WeaponMaterialController> materialController;
    Ref<WeaponOcclusionController> occlusionController;
    Ref<WeaponMarkerTrigger> markerTrigger;
    SoundEvent dropSound;
    SoundEvent takeSound;

    int dropId = 0;
    InventoryItemId skinId = InventoryItemId::None;
    float dropTime = 0;
    float lastDropSound = -1;
    WeaponDropMessage dropData;
};

}  // namespace game
