#pragma once

#include <array>
#include <vector>

#include "player/animation/animator_state_listener.h"
#include "player/controller.h"
#include "player/replication/replicated_controller.h"
#include "player/spine_post_rotation_listener.h"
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
    // When its slot comes before that of the weapon in hand.
    SetAndTakeByPriority,
    OnlySet,
};

// What a player carries: one weapon in each slot (WeaponIdExtensions::GetSlot), of which one is in hand, and
// the defuse kit, which needs no slot. Weapons come from the WeaponManager and go back there.
class WeaponryController : public Player::Controller,
                           public IReplicatedController<WeaponrySnapshot, WeaponryInputs>,
                           public ISpinePostRotationListener,
                           public IAnimatorStateListener {
public:
    // --- what there is ---

    // Missing while the hand is empty.
    const Ref<WeaponController>& CurrentWeapon() const { return currentWeapon; }
    const Ref<KitController>& CurrentKit() const { return currentKit; }
    // Missing for an empty slot.
    const Ref<WeaponController>& GetWeaponController(uint8_t slot) const;
    bool IsSlotFree(uint8_t slot) const { return !GetWeaponController(slot); }
    // The kit doesn't count in these.
    bool HasWeapon(WeaponId id) const;
    std::vector<Ref<WeaponController>> GetWeapons() const;
    // The best gun, or the knife.
    const Ref<WeaponController>& GetPrimaryWeaponController() const;
    // High-explosive before flash, smoke and others; missing when there is none.
    Ref<WeaponController> GetPrimaryGrenadeController() const;
    // Between the player's eyes.
    Vector3 CurrentWeaponPosition() const;
    Vector3 CurrentWeaponDirection() const;
    const Ref<game::WeaponPickupController>& WeaponPickupController() const { return pickupController; }

    // --- giving and taking ---

    // The weapon that is there is thrown away for it. A kit is only carried.
    void SetWeapon(const Ref<WeaponController>& weapon, WeaponSetMode mode);
    // A new one of the local player's.
    void SetWeapon(WeaponId id, WeaponSetMode mode);
    // An empty slot, or the one in hand, changes nothing.
    void SwitchWeapon(uint8_t slot);
    // Takes the weapon in hand out once more.
    void ReswitchCurrentWeapon();
    // Takes the weapon away. The hand may be empty then.
    void ClearSlot(uint8_t slot);
    // These two take another weapon in hand. None there is no error.
    void ClearBySlotIndex(uint8_t slot);
    void ClearByWeaponId(WeaponId id);
    // On death: guns and the bomb fall, grenades are gone, the knife stays.
    void DropAllWeapons();
    // With the character.
    void SetWeaponsVisible(bool visible);

    // --- over time ---

    // The player's clock at the last command, and the step that led there.
    float LocalTime() const { return localTime; }
    float DeltaTime() const { return deltaTime; }
    void ExecuteCommands(const WeaponryInputs& inputs, float deltaTime, float localTime) override;
    // Takes something in hand first, if the hand is empty: others can't be told of that.
    const WeaponrySnapshot& GetSnapshot() override;
    // One that doesn't fit together is refused with a line in the log: it comes from another client.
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
    // After the hand has become empty: the best gun, or the knife.
    void SwitchToFallbackWeapon();
    void ReleaseSlot(uint8_t slot, bool thrown);
    void DropSlot(uint8_t slot, bool thrown);
    // The weapon in hand is another one.
    void NotifyWeaponSet();
    void HideFpsCamera();
    void ShowFpsCamera();
    void ShowFpsCameraAfterSwitch();

    bool Fits(const WeaponrySnapshot& snapshot) const;
    void ApplySlots(const WeaponrySnapshot& snapshot);
    void ApplyKit(const WeaponrySnapshot& snapshot);
    Ref<WeaponController> CreateWeapon(WeaponId id, int ownerId, InventoryItemId skinId);
    void ReturnKit();

    Ref<PlayerController> playerController;
    Ref<MecanimController> mecanimController;
    Ref<game::WeaponPickupController> pickupController;
    std::vector<Ref<IWeaponSetListener>> weaponSetListeners;

    std::array<Ref<WeaponController>, SlotCount> weapons;
    Ref<WeaponController> currentWeapon;
    Ref<KitController> currentKit;
    // Stays when the weapon in hand is taken away.
    uint8_t currentSlot = 0;
    bool weaponsVisible = false;
    // Until the animator has begun to take the weapon out.
    bool fpsCameraHidden = false;
    bool refusedSnapshot = false;
    float localTime = 0;
    float deltaTime = 0;
    // What GetSnapshot gives.
    WeaponrySnapshot snapshot;
};

}  // namespace game
