// Stickers on the inspected weapon.
#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/routine_await_bridge.h"
#include "engine/base/error.h"
#include "engine/physics/layers.h"
#include "engine/render/material.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "items/inspect/pending_sticker.h"
#include "items/inspect/sticker_button.h"
#include "net/delay.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_sticker_manager.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/sound/sound_manager.h"

namespace game {

// Called only for a number above 0, since 0 stands for an empty slot and the definition is used
// without a check.
static const Ref<Sprite>& IconOf(int stickerId) {
    return InventoryManager::Instance()->GetStickerDefinition(stickerId)->Icon();
}

// Goes by the number that each button carries, so the order of _stickerButtons doesn't matter. The
// result refers into that vector and holds only while the vector stays unchanged.
const Ref<StickerButton>& InspectController::FindStickerButton(int index) const {
    const auto found = std::ranges::find_if(_stickerButtons, [index](const Ref<StickerButton>& button) {
        return button->StickerIndex() == index;
    });
    if (found == _stickerButtons.end())
        throw KeyNotFoundException("There is no button for sticker " + std::to_string(index));
    return *found;
}

// Needs a weapon's model, the item's properties and a skin definition, which are all used here
// without a check.
void InspectController::PrepareStickers() {
    for (int index = 1; index <= InventoryExtension::StickerSlots; ++index) {
        // Slots of items and buttons count from 1, places on the weapon from 0: slot 1 goes to
        // place 0.
        WeaponStickerManager::Instance()->Stick(*currentModel.weaponMap,
                                                InventoryExtension::GetSticker(*itemProperties, index),
                                                index - 1, skinDefinition->WeaponId(), Layers::Inspect, true);
    }
    // No button has the number -1, so none is left out.
    RefreshStickerButtons(-1);
    if (!stickerToStick) return;
    // Proposes the first empty slot: with stickers in 1 and 2 and none in 3, free stops at 3. When
    // all are taken it ends one past the last slot, and slot 1 is proposed, whose sticker would be
    // replaced.
    int free = 1;
    while (free <= InventoryExtension::StickerSlots &&
           InventoryExtension::GetSticker(*itemProperties, free) > 0)
        ++free;
    SelectStickerSlot(FindStickerButton(free <= InventoryExtension::StickerSlots ? free : 1));
}

void InspectController::RefreshStickerButtons(int exceptIndex) {
    for (const Ref<StickerButton>& button : _stickerButtons) {
        const int index = button->StickerIndex();
        if (index == exceptIndex) continue;
        const int32_t sticker = itemProperties ? InventoryExtension::GetSticker(*itemProperties, index) : 0;
        if (sticker > 0) {
            button->ShowSticker(IconOf(sticker), StickerButton::DefaultColor);
        } else {
            button->ShowSticker(nullptr, StickerButton::NoneColor);
        }
        // Buttons and weapon are drawn from the same properties, which also takes a preview off a
        // slot that is no longer selected.
        ShowStickerOnWeapon(index, sticker);
    }
}

void InspectController::ShowStickerOnWeapon(int index, int stickerId) {
    if (!currentModel.weaponMap) return;
    const auto place = currentModel.weaponMap->Stickers.find(index - 1);
    if (place == currentModel.weaponMap->Stickers.end()) return;
    // The material is looked up only for a number above 0. An emptied place keeps its last one and
    // is merely hidden.
    if (stickerId > 0)
        place->second.SetMaterial(
            WeaponStickerManager::Instance()->StickerMaterials().at(InventoryItemId(stickerId)));
    place->second.SetVisible(stickerId > 0);
}

// Only previews the sticker: the item's properties stay as they are until StickSelectedSlot. The
// other slots are refreshed first, so that the preview moves from the slot chosen before to this
// one.
void InspectController::SelectStickerSlot(const Ref<StickerButton>& button) {
    if (!stickerToStick) return;
    selectedStickerIndex = button->StickerIndex();
    RefreshStickerButtons(selectedStickerIndex);
    button->ShowSticker(stickerToStick->Icon(), StickerButton::SelectedColor);
    ShowStickerOnWeapon(selectedStickerIndex, stickerToStick->NumId());
}

static InventoryItemRef FindOwned(int32_t id) {
    const Ref<OrvexInventoryService> service = OrvexInventoryService::Instance();
    return service->IsInventoryItemExists(id) ? service->GetInventoryItem(id) : nullptr;
}

// Waits until the inventory holds another object under the skin's number, or none, which tells
// that it was loaded anew. Only then does the inventory show whether the sticker is gone. It gives
// up when the player API is no longer initialized.
static Task<> FinishInNextSession(InventoryItemRef skin) {
    const auto isInNextSession = [](const InventoryItemRef& known) {
        return OrvexPlayerApi::Instance().IsConnectedAndReady() && FindOwned(known->Id) != known;
    };
    while (OrvexPlayerApi::IsInitialized() && !isInNextSession(skin)) co_await Delay(1);
    if (OrvexPlayerApi::IsInitialized()) PendingSticker::FinishKept();
}

Task<> InspectController::StickSelectedSlot() {
    SoundManager::Instance()->PlayStickSticker();
    const Ref<OrvexInventoryService> service = OrvexInventoryService::Instance();
    // What is needed after the wait is held in locals, as the selection and the items of the
    // screen can change meanwhile.
    const InventoryItemRef skin = skinItem;
    const std::string property = InventoryExtension::StickerProperty(selectedStickerIndex);
    const int32_t before = InventoryExtension::GetSticker(*skin->ItemProperties, selectedStickerIndex);
    // Kept before the exchange is sent, so that a lost answer or a closed game still leaves
    // something to settle the slot by.
    PendingSticker{skin->Id, stickerItem->Id, selectedStickerIndex, stickerToStick->NumId(), before}.Keep();
    // Set ahead of the answer; the value in before is what a refused exchange puts back.
    service->SetInventoryItemProperty(skin->Id, property, stickerToStick->NumId());
    const InventoryManager::Exchange exchange =
        service->ExchangeInventoryItems("DELETE_STICKER", {}, {stickerItem->Id});
    const InventoryManager::Exchange told = BackendActionRunner::AsyncComplete(exchange);
    co_await told;
    // Three ways out: success settles the slot at once, an unclear failure leaves the record for
    // the next session, and a certain failure undoes the change.
    if (!exchange.IsFaulted()) {
        PendingSticker::FinishKept();
    } else if (BackendActionRunner::MayHaveWorked(exchange.Failure())) {
        // Not awaited, so the panel closes without waiting for that session.
        FinishInNextSession(skin);
    } else {
        // Nobody paid for the sticker, so it isn't on the skin.
        PendingSticker::Forget();
        service->SetInventoryItemProperty(skin->Id, property, before);
        co_return;
    }
    // Reached after success and after an unclear answer. A certain failure has returned before,
    // which leaves the panel open for another try.
    if (!IsMissing()) _stickerPanel->SetActive(false);
}

}  // namespace game
