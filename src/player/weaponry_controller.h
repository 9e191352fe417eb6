#pragma once

#include <array>
#include <vector>

#include "player/aim/spine_post_rotation_listener.h"
#include "player/animation/animator_state_listener.h"
#include "player/controller.h"
#include "player/replicated_controller.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_set_listener.h"
#include "player/weapons/weaponry_inputs.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {

class WeaponPickupController;

// Whether a weapon that a player is given comes into their hand. What takes the place of the weapon in hand
// always does.
enum class WeaponSetMode : int32_t {
    SetAndTake,
    // Taken when its slot comes before that of the weapon in hand.
    SetAndTakeByPriority,
    OnlySet,
};

// The weapons that a player carries: one in each slot (WeaponIdExtensions::GetSlot), of which one is in hand,
// and the defuse kit, which needs no slot. Weapons come from the WeaponManager and go back there.
class WeaponryController : public Player::Controller,
                           public IReplicatedController<WeaponrySnapshot, WeaponryInputs>,
                           public ISpinePostRotationListener,
                           public IAnimatorStateListener {
public:
    // --- what there is ---

    // The weapon in hand; missing while the hand is empty.
    const Ref<WeaponController>& CurrentWeapon() const { return currentWeapon; }
    const Ref<KitController>& CurrentKit() const { return currentKit; }
    // The weapon in a slot; missing for an empty one.
    const Ref<WeaponController>& GetWeaponController(uint8_t slot) const;
    bool IsSlotFree(uint8_t slot) const { return !GetWeaponController(slot); }
    // What the player has in the slots; the kit doesn't count.
    bool HasWeapon(WeaponId id) const;
    std::vector<Ref<WeaponController>> GetWeapons() const;
    // The best gun, or the knife.
    const Ref<WeaponController>& GetPrimaryWeaponController() const;
    // The grenade to take first: high-explosive before flash, smoke and others; missing when there is none.
    Ref<WeaponController> GetPrimaryGrenadeController() const;
    // A point between the player's eyes: the bomb falls from there, and is reached from there.
    Vector3 CurrentWeaponPosition() const;
    Vector3 CurrentWeaponDirection() const;
    const Ref<game::WeaponPickupController>& WeaponPickupController() const { return pickupController; }

    // --- giving and taking ---

    // Gives the player a weapon. One that is in its slot is thrown away for it. A kit is only carried.
    void SetWeapon(const Ref<WeaponController>& weapon, WeaponSetMode mode);
    // Gives the local player a new one of their own.
    void SetWeapon(WeaponId id, WeaponSetMode mode);
    // Takes the weapon of a slot in hand. An empty slot, or the one in hand, changes nothing.
    void SwitchWeapon(uint8_t slot);
    // Takes the weapon in hand out once more.
    void ReswitchCurrentWeapon();
    // Takes the weapon away. The hand may be empty then.
    void ClearSlot(uint8_t slot);
    // Take a weapon away, and another one in hand. An empty slot is no error.
    void ClearBySlotIndex(uint8_t slot);
    void ClearByWeaponId(WeaponId id);
    // Called on death: guns and the bomb fall, grenades are gone, the knife stays.
    void DropAllWeapons();
    // Shows or hides the weapons with the character.
    void SetWeaponsVisible(bool visible);

    // --- over time ---

    // The player's clock at the last command, and the step that led there.
    float LocalTime() const { return localTime; }
    float DeltaTime() const { return deltaTime; }
    void ExecuteCommands(const WeaponryInputs& inputs, float deltaTime, float localTime) override;
    // The present state. Takes something in hand first, if the hand is empty: others can't be told of that.
    const WeaponrySnapshot& GetSnapshot() override;
    // Shows a state of another client. One that doesn't fit together is refused with a line in the log.
    void SetSnapshot(const WeaponrySnapshot& snapshot) override;

    // --- as a part of the player ---

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnReturnToPool() override;
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    void OnViewModeSet(ViewMode mode) override;
    void OnTpsSpinePostRotation() override;
    void OnFpsSpinePostRotation() override;
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override;

private:
    // Nothing is in slot 0.
    static constexpr int SlotCount = WeaponSlot::Last + 1;

    void TakeSlot(uint8_t slot);
    // Takes the best gun or the knife, after the hand has become empty.
    void SwitchToFallbackWeapon();
    void ReleaseSlot(uint8_t slot, bool thrown);
    void DropSlot(uint8_t slot, bool thrown);
    // Tells the player's other parts that the weapon in hand is another one.
    void NotifyWeaponSet();
    void HideFpsCamera();
    void ShowFpsCamera();
    void ShowFpsCameraAfterSwitch();

    bool Fits(const WeaponrySnapshot& snapshot) const;
    void ApplySlots(const WeaponrySnapshot& snapshot);
    void ApplyKit(const WeaponrySnapshot& snapshot);
    void ReturnKit();

    Ref<PlayerController> playerController;
    Ref<MecanimController> mecanimController;
    Ref<game::WeaponPickupController> pickupController;
    std::vector<Ref<IWeaponSetListener>> weaponSetListeners;

    std::array<Ref<WeaponController>, SlotCount> weapons;
    Ref<WeaponController> currentWeapon;
    Ref<KitController> currentKit;
    // The slot in hand. Stays when the weapon is taken away.
    uint8_t currentSlot = 0;
    // Fire is still held from planting the bomb: the weapon that follows it waits for the next press.
    bool isFireSpent = false;
    bool weaponsVisible = false;
    // True until the animator has begun to take the weapon out.
    bool fpsCameraHidden = false;
    bool refusedSnapshot = false;
    float localTime = 0;
    float deltaTime = 0;
    // The record that GetSnapshot gives.
    WeaponrySnapshot snapshot;
};

}  // namespace game
