/*
 * Holds what a player carries: an array of weapons by slot, the one in hand, and a kit kept apart
 * from the slots. On the player's own client, ExecuteCommands passes inputs to the weapon in hand
 * and then handles dropping and picking up, while GetSnapshot describes the result. On other
 * clients, SetSnapshot checks such a description and brings slots, hand and kit into line with it.
 * Weapons come from WeaponManager and go back to it whenever a slot is cleared. Clearing the
 * current slot empties the hand but keeps currentSlot, so the caller has to see to a replacement.
 */
#include "player/weaponry_controller.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/render/camera.h"
#include "player/animation/mecanim_controller.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/drops/weapon_drop_message.h"
#include "player/drops/weapon_pickup_controller.h"
#include "player/player_controller.h"
#include "player/weapon_snapshot_factory.h"
#include "player/weapons/weapon_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(WeaponryController);

// Before a new life begins: any weapon comes before it.
static constexpr uint8_t NoSlot = 255;

// --- what there is ---

const Ref<WeaponController>& WeaponryController::GetWeaponController(uint8_t slot) const {
    // Nothing is ever in slot 0.
    return weapons[slot < SlotCount ? slot : 0];
}

// Looks through the slots only, so a carried kit isn't found.
bool WeaponryController::HasWeapon(WeaponId id) const {
    return std::ranges::any_of(
        weapons, [id](const Ref<WeaponController>& weapon) { return weapon && weapon->WeaponId() == id; });
}

std::vector<Ref<WeaponController>> WeaponryController::GetWeapons() const {
    std::vector<Ref<WeaponController>> carried;
    for (const Ref<WeaponController>& weapon : weapons) {
        if (weapon) carried.push_back(weapon);
    }
    return carried;
}

// Null if there is no knife either. The result refers to the slot itself and changes when the slot
// is cleared or filled.
const Ref<WeaponController>& WeaponryController::GetPrimaryWeaponController() const {
    for (const uint8_t slot : {WeaponSlot::LargeGun, WeaponSlot::Pistol}) {
        if (weapons[slot]) return weapons[slot];
    }
    return weapons[WeaponSlot::Knife];
}

Ref<WeaponController> WeaponryController::GetPrimaryGrenadeController() const {
    for (const WeaponId grenade :
         {WeaponId::GrenadeHE, WeaponId::GrenadeFlash, WeaponId::GrenadeSmoke, WeaponId::GrenadeSnowball}) {
        const uint8_t slot = WeaponIdExtensions::GetSlot(grenade);
        if (!weapons[slot]) continue;
        // The first occupied slot decides. If something other than a grenade lies there, the
        // answer is null and the remaining grenades aren't tried.
        return weapons[slot]->WeaponType() == WeaponType::Grenade ? weapons[slot] : nullptr;
    }
    return nullptr;
}

Vector3 WeaponryController::CurrentWeaponPosition() const {
    return playerController->MainCameraHolder()->Position();
}

Vector3 WeaponryController::CurrentWeaponDirection() const {
    return playerController->MainCameraHolder()->Forward();
}

// --- giving and taking ---

void WeaponryController::SetWeapon(const Ref<WeaponController>& weapon, WeaponSetMode mode) {
    // A kit takes no slot and never comes into the hand, so nothing is put away for it and no
    // event is sent.
    if (auto* kit = dynamic_cast<KitController*>(weapon.Get())) {
        currentKit = kit;
        kit->SetPlayer(playerController);
        return;
    }
    const uint8_t slot = weapon->SlotIndex();
    // The old weapon falls to the ground if it can be dropped. If it was in hand, currentSlot
    // still names this slot, and the condition below therefore takes the new weapon in hand in any
    // mode.
    if (!IsSlotFree(slot)) ReleaseSlot(slot, true);
    weapons[slot] = weapon;
    weapon->SetPlayer(playerController);
    if (mode == WeaponSetMode::SetAndTake || slot == currentSlot ||
        (mode == WeaponSetMode::SetAndTakeByPriority && slot < currentSlot)) {
        TakeSlot(slot);
    } else {
        weapon->SetAsSecondary();
    }
    WeaponManager::Instance()->OnSetWeaponEvent(weapon);
}

void WeaponryController::SetWeapon(WeaponId id, WeaponSetMode mode) {
    SetWeapon(WeaponManager::Instance()->GetLocal(id), mode);
}

void WeaponryController::TakeSlot(uint8_t slot) {
    // Putting a weapon away can make it leave its slot, so whether the wanted slot is free may be
    // asked only afterwards.
    if (currentWeapon) currentWeapon->SetAsSecondary();
    // A grenade that was the last one has just left, perhaps from this very slot.
    if (IsSlotFree(slot)) return SwitchToFallbackWeapon();
    currentWeapon = weapons[slot];
    currentSlot = slot;
    currentWeapon->SetAsPrimary(localTime);
    // The weapon may have been given while all were hidden, so it gets the remembered visibility
    // here.
    currentWeapon->SetVisible(weaponsVisible);
    HideFpsCamera();
    mecanimController->SwitchWeapon(int(currentWeapon->AnimationWeaponId()));
    // Comes last, so that listeners find the hand, the slot and the animation already switched.
    NotifyWeaponSet();
}

void WeaponryController::SwitchWeapon(uint8_t slot) {
    // Asking for the slot in hand does nothing, so a repeated request doesn't start the switch
    // over. ReswitchCurrentWeapon skips this check for exactly that purpose.
    if (slot != currentSlot && !IsSlotFree(slot)) TakeSlot(slot);
}

void WeaponryController::ReswitchCurrentWeapon() {
    TakeSlot(currentSlot);
}

void WeaponryController::SwitchToFallbackWeapon() {
    const Ref<WeaponController>& weapon = GetPrimaryWeaponController();
    // Without guns and knife nothing happens, and the hand stays as it is.
    if (weapon) TakeSlot(weapon->SlotIndex());
}

void WeaponryController::ClearSlot(uint8_t slot) {
    if (slot == currentSlot) currentWeapon = nullptr;
    // The slot is emptied before the manager gets the weapon, so nothing that Return sets off can
    // still find it here.
    WeaponManager::Instance()->Return(std::exchange(weapons[slot], nullptr));
}

void WeaponryController::ClearBySlotIndex(uint8_t slot) {
    if (IsSlotFree(slot)) return;
    ClearSlot(slot);
    // If another weapon was in hand, it stays there; only an emptied hand is filled again.
    if (!currentWeapon) SwitchToFallbackWeapon();
}

void WeaponryController::ClearByWeaponId(WeaponId id) {
    const uint8_t slot = WeaponIdExtensions::GetSlot(id);
    // A slot can hold a different weapon than the id asked for, which must not be removed in its
    // place.
    if (IsSlotFree(slot) || weapons[slot]->WeaponId() != id) {
        LoggerOf<WeaponryController>().Warning("RemoveWeaponById slot with weapon {0} not found!", id);
        return;
    }
    ClearBySlotIndex(slot);
}

// Empties an occupied slot, and leaves a drop behind if the weapon allows it. It takes no other
// weapon in hand: SetWeapon fills the slot right after, and DropAllWeapons chooses once at its
// end.
void WeaponryController::ReleaseSlot(uint8_t slot, bool thrown) {
    // A copy, not a reference: the drop data must be read while the weapon is still held, and
    // ClearSlot empties the array entry.
    const Ref<WeaponController> weapon = weapons[slot];
    if (WeaponDropManager::IsInitialized() && weapon->CanBeDropped()) {
        WeaponDropManager::Instance()->DropImmediately(weapon->GetDropData(thrown));
    }
    ClearSlot(slot);
}

void WeaponryController::DropSlot(uint8_t slot, bool thrown) {
    // While another drop is in progress the weapon simply stays. The slot must be occupied, since
    // it is used without a check below.
    if (!WeaponDropManager::IsInitialized() || WeaponDropManager::Instance()->InProgress()) return;
    WeaponDropManager::Instance()->Drop(weapons[slot]->GetDropData(thrown));
    ClearBySlotIndex(slot);
}

void WeaponryController::DropAllWeapons() {
    if (!WeaponDropManager::IsInitialized()) return;
    for (uint8_t slot = 1; slot < SlotCount; ++slot) {
        if (weapons[slot] && weapons[slot]->IsDroppable()) ReleaseSlot(slot, false);
    }
    // Done after the loop, so that no weapon is taken in hand only to be dropped in the next
    // round.
    if (!currentWeapon) SwitchToFallbackWeapon();
}

void WeaponryController::SetWeaponsVisible(bool visible) {
    // Kept for weapons that come later: TakeSlot and ApplySlots apply it to them.
    weaponsVisible = visible;
    for (const Ref<WeaponController>& weapon : weapons) {
        if (weapon) weapon->SetVisible(visible);
    }
}

void WeaponryController::NotifyWeaponSet() {
    for (const Ref<IWeaponSetListener>& listener : weaponSetListeners) listener->OnWeaponSet(currentWeapon);
}

// --- the camera of the hands is off until they begin to take the weapon out ---

void WeaponryController::HideFpsCamera() {
    if (playerController->FpsCamera()) playerController->FpsCamera()->SetEnabled(false);
    fpsCameraHidden = true;
}

void WeaponryController::ShowFpsCamera() {
    if (playerController->FpsCamera()) playerController->FpsCamera()->SetEnabled(true);
    fpsCameraHidden = false;
}

void WeaponryController::ShowFpsCameraAfterSwitch() {
    // The hands would otherwise be seen for a moment with the old pose, so the camera waits until
    // the animator has left the start of the switch. This is asked again on every call until it
    // holds.
    if (currentWeapon && fpsCameraHidden &&
        !mecanimController->IsStartingWeaponSwitch(currentWeapon->AnimationWeaponName())) {
        ShowFpsCamera();
    }
}

// --- over time ---

void WeaponryController::ExecuteCommands(const WeaponryInputs& inputs, float step, float time) {
    // Must be set before any switch below, because TakeSlot hands this time to the weapon as the
    // moment it was taken.
    localTime = time;
    deltaTime = step;
    // Stands before the switch, so a camera hidden by a request of this frame stays off at least
    // until the next call.
    ShowFpsCameraAfterSwitch();
    // The range is checked before the number is narrowed: 257 would otherwise turn into slot 1.
    if (inputs.Slot > 0 && inputs.Slot < SlotCount) SwitchWeapon(uint8_t(inputs.Slot));
    if (!inputs.Flags.Fire) isFireSpent = false;
    if (!currentWeapon) return;

    // Holds on to the weapon, since its own commands may clear the slot and put another one in
    // hand.
    const Ref<WeaponController> weapon = currentWeapon;
    WeaponInputFlags flags = inputs.Flags;
    // When the bomb leaves the hand with Fire held, the weapon that follows sees no Fire in the
    // next frames. Letting go clears isFireSpent above, and the next press counts again.
    flags.Fire = flags.Fire && !isFireSpent;
    weapon->ExecuteCommands(flags, step, time);
    // The weapon may have used itself up, as the bomb does when it is planted.
    if (currentWeapon != weapon && weapon->WeaponType() == WeaponType::Bomb) isFireSpent = flags.Fire;
    // The hand is looked at anew, because the commands above may have changed it. What gets
    // dropped is the weapon held now.
    if (inputs.Drop && currentWeapon && currentWeapon->CanBeDropped()) DropSlot(currentSlot, true);
    if (inputs.PickUp) {
        // One press takes at most one weapon, and a remote one goes before a nearby one.
        if (pickupController->CanRemotelyTakeWeapon()) {
            pickupController->RemotelyTakeWeapon();
        } else if (pickupController->CanTakeNearbyWeapon()) {
            pickupController->TakeNearbyWeapon();
        }
    }
    // The kit gets the flags as they came in, including a Fire that is withheld from the weapon.
    if (currentKit) currentKit->ExecuteCommands(inputs.Flags, step, time);
}

const WeaponrySnapshot& WeaponryController::GetSnapshot() {
    // Reading the snapshot can thus change the state: an empty hand is filled first, because Fits
    // refuses a snapshot without a current weapon.
    if (!currentWeapon) SwitchToFallbackWeapon();
    snapshot.time = localTime;
    snapshot.Slots.clear();
    for (uint8_t slot = 1; slot < SlotCount; ++slot) {
        const Ref<WeaponController>& weapon = weapons[slot];
        if (weapon) snapshot.Slots.push_back({slot, weapon->WeaponId(), weapon->OwnerId(), weapon->SkinId()});
    }
    snapshot.CurrentSlot = currentSlot;
    snapshot.CurrentWeaponType = currentWeapon ? currentWeapon->WeaponType() : WeaponType::None;
    snapshot.CurrentWeaponSnapshot = currentWeapon ? currentWeapon->GetSnapshot() : nullptr;
    snapshot.KitWeaponType = currentKit ? currentKit->WeaponType() : WeaponType::None;
    snapshot.KitWeaponId = currentKit ? currentKit->WeaponId() : WeaponId();
    snapshot.KitSnapshot = currentKit ? currentKit->GetSnapshot() : nullptr;
    return snapshot;
}

void WeaponryController::SetSnapshot(const WeaponrySnapshot& received) {
    // The whole snapshot is checked before anything is changed, so a refused one leaves the
    // weapons as they were.
    if (!Fits(received)) {
        if (!refusedSnapshot)
            LoggerOf<WeaponryController>().Warning("Weapons of player {0} refused",
                                                   playerController->PlayerId());
        // Limits the warning to one for each life; OnInitialize clears it.
        refusedSnapshot = true;
        return;
    }
    ApplySlots(received);
    ApplyKit(received);
    if (IsFpsViewMode()) ShowFpsCameraAfterSwitch();
}

// Another client can send anything: weapons that the match doesn't have, two in one slot, a knife that says
// it is a gun.
bool WeaponryController::Fits(const WeaponrySnapshot& received) const {
    const WeaponManager& manager = *WeaponManager::Instance();
    const auto typeOf = [&](WeaponId id) {
        return manager.Has(id) ? WeaponSnapshotFactory::GetWeaponType(*manager.GetParameters(id))
                               : WeaponType::None;
    };
    int slots = 0;
    for (const WeaponSlotRecord& record : received.Slots) {
        const WeaponType type = typeOf(record.WeaponId);
        // One bit for each slot: slot 3 gives 8, and a second record for slot 3 meets that bit in
        // the mask and is refused.
        const int slot = 1 << record.Slot;
        if (type == WeaponType::None || type == WeaponType::DefuseKit || (slots & slot)) return false;
        slots |= slot;
    }
    const WeaponSlotRecord* current = received.GetCurrentSlotRecord();
    // ApplySlots relies on this: the current slot is among the records, so there is a weapon to
    // take in hand.
    if (!current || typeOf(current->WeaponId) != received.CurrentWeaponType) return false;
    return received.KitWeaponType == WeaponType::None ||
           (received.KitWeaponType == WeaponType::DefuseKit &&
            typeOf(received.KitWeaponId) == WeaponType::DefuseKit);
}

void WeaponryController::ApplySlots(const WeaponrySnapshot& received) {
    bool changed = false;
    int seen = 0;
    for (const WeaponSlotRecord& record : received.Slots) {
        seen |= 1 << record.Slot;
        const Ref<WeaponController>& weapon = weapons[record.Slot];
        // A weapon that stays is left alone and keeps its state. A different owner alone doesn't
        // replace it.
        if (weapon && weapon->WeaponId() == record.WeaponId && weapon->SkinId() == record.SkinId) continue;
        // Cleared without a drop, unlike in SetWeapon: playback only mirrors what is carried.
        if (weapon) ClearSlot(record.Slot);
        weapons[record.Slot] = WeaponManager::Instance()->Get(record.WeaponId, record.OwnerId, record.SkinId);
        weapons[record.Slot]->SetPlayer(playerController);
        changed = true;
    }
    for (uint8_t slot = 1; slot < SlotCount; ++slot) {
        // Slots 1 and 3 in the snapshot make the mask 2 + 8 = 10. For slot 2 the test is 10 & 4 =
        // 0, so a weapon there is given back.
        if (!weapons[slot] || seen & 1 << slot) continue;
        ClearSlot(slot);
        changed = true;
    }

    // Before the others are put away: a grenade that leaves then mustn't empty the hand.
    currentSlot = received.CurrentSlot;
    currentWeapon = weapons[currentSlot];
    for (const Ref<WeaponController>& carried : weapons) {
        // A copy again, since putting the weapon away may empty the very entry that the loop
        // refers to.
        const Ref<WeaponController> weapon = carried;
        if (!weapon || weapon == currentWeapon || weapon->HandlingState() == WeaponRole::Secondary) continue;
        weapon->SetAsSecondary();
        changed = true;
    }
    if (currentWeapon->HandlingState() != WeaponRole::Primary) {
        currentWeapon->SetAsPrimary(localTime);
        NotifyWeaponSet();
        HideFpsCamera();
        changed = true;
    }
    // After the change of role, so that the received state has the last word over what
    // SetAsPrimary sets.
    currentWeapon->SetSnapshot(received.CurrentWeaponSnapshot);
    // Weapons fetched just now don't know yet whether they are to be hidden.
    if (changed) SetWeaponsVisible(weaponsVisible);
}

void WeaponryController::ApplyKit(const WeaponrySnapshot& received) {
    // Also gives back a kit of another id, so that the part below fetches the right one.
    if (currentKit && (!received.KitSnapshot || currentKit->WeaponId() != received.KitWeaponId)) ReturnKit();
    if (!received.KitSnapshot) return;
    if (!currentKit) {
        const Ref<WeaponController> kit =
            WeaponManager::Instance()->Get(received.KitWeaponId, 0, InventoryItemId::None);
        // Goes through SetWeapon because that stores it as currentKit, which is used right after.
        SetWeapon(kit, WeaponSetMode::OnlySet);
    }
    currentKit->SetSnapshot(received.KitSnapshot);
}

void WeaponryController::ReturnKit() {
    WeaponManager::Instance()->Return(std::exchange(currentKit, nullptr));
}

// --- as a part of the player ---

void WeaponryController::OnPreInitialize() {
    Controller::OnPreInitialize();
    pickupController = GetRequiredComponent<game::WeaponPickupController>(*this);
    playerController = GetRequiredComponent<PlayerController>(*this);
    mecanimController = GetRequiredComponent<MecanimController>(*this);
    localTime = playerController->LocalTime();
    weaponSetListeners = GetObject().FindAll<IWeaponSetListener>();
}

void WeaponryController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    // The next life may warn again.
    refusedSnapshot = false;
    SetWeapon(WeaponManager::Instance()->GetPrimaryWeapon(), WeaponSetMode::SetAndTake);
}

void WeaponryController::OnReturnToPool() {
    Controller::OnReturnToPool();
    // Emptied before the weapons go back, so the hand never points to one that the pool already
    // has. Nothing is dropped here.
    currentWeapon = nullptr;
    for (Ref<WeaponController>& weapon : weapons) {
        if (weapon) WeaponManager::Instance()->Return(std::exchange(weapon, nullptr));
    }
    // As 255 is above every slot, the first weapon of the next life is taken in hand even when it
    // is set by priority.
    currentSlot = NoSlot;
    if (currentKit) ReturnKit();
    // The player may be returned in the middle of a switch, and the camera would then still be off
    // in the next life.
    ShowFpsCamera();
}

void WeaponryController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    for (const Ref<WeaponController>& weapon : weapons) {
        if (!weapon) continue;
        // The weapons hang on the right hand of the new body, and are moved there before they are
        // told of it.
        weapon->GetObject().SetParent(map->GetBone(BoneId::RightHand));
        weapon->OnBipedMapSet(map);
    }
}

void WeaponryController::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    for (const Ref<WeaponController>& weapon : weapons) {
        if (weapon) weapon->OnViewModeSet(mode);
    }
    if (currentKit) currentKit->OnViewModeSet(mode);
}

void WeaponryController::OnTpsSpinePostRotation() {
    // Only the weapon in hand follows the body and the animator; those put away aren't told.
    if (currentWeapon) currentWeapon->OnCharacterTpsRotationOverride();
}

void WeaponryController::OnFpsSpinePostRotation() {
    if (currentWeapon) currentWeapon->OnCharacterFpsRotationOverride();
}

void WeaponryController::OnAnimatorStateSet() {
    if (currentWeapon) currentWeapon->OnAnimatorStateSet();
}

void WeaponryController::OnAnimatorUpdated() {
    if (currentWeapon) currentWeapon->OnAnimatorUpdated();
}

}  // namespace game
