/*
 * Brings a skin and a sticker together, starting from either one. Both ways fill a selection
 * screen with the other half from the inventory, and the choice made there opens the inspector
 * with the pair, skin first. Knives are kept out at both ends by the same test.
 */
#include "items/actions/sticker_actions.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "items/item_select_controller.h"

namespace game {

// Knives have no place for them.
static bool TakesStickers(const OrvexInventoryItem& skin) {
    // The item has to be a skin: its definition number is looked up among the skins to learn the
    // weapon.
    const InventoryManager& inventory = *InventoryManager::Instance();
    return !WeaponIdExtensions::IsKnife(inventory.GetSkinDefinition(skin.Definition->Id)->WeaponId());
}

std::string StickAction::LocalizedText() const {
    return LocalizedTexts::Inventory::StickSticker();
}

bool StickAction::IsSupported(const OrvexInventoryItem& item) const {
    // IsSkin comes first, so that TakesStickers is asked about skins only. Without a sticker to
    // put on, the action isn't offered.
    if (!InventoryExtension::IsSkin(*item.Definition) || !TakesStickers(item)) return false;
    return std::ranges::any_of(
        InventoryManager::Instance()->GetInventoryItems(),
        [](const InventoryItemRef& owned) { return InventoryExtension::IsSticker(*owned->Definition); });
}

void StickAction::Execute(const InventoryItemRef& skin) {
    OrvexInventoryItems stickers = InventoryManager::Instance()->GetInventoryItems();
    std::erase_if(stickers, [](const InventoryItemRef& item) {
        return !InventoryExtension::IsSticker(*item->Definition);
    });
    InventoryExtension::Sort(stickers);
    // The skin is captured by value: the choice comes after this method has returned, when the
    // parameter may be gone.
    ItemSelectController::Instance()->Open(std::move(stickers), [skin](const InventoryItemRef& sticker) {
        InspectController::Instance()->Open(skin, sticker);
    });
}

std::string StickStickerAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemEquip();
}

bool StickStickerAction::IsSupported(const OrvexInventoryItem& item) const {
    return InventoryExtension::IsSticker(*item.Definition);
}

void StickStickerAction::Execute(const InventoryItemRef& sticker) {
    OrvexInventoryItems skins = InventoryManager::Instance()->GetSkinInventoryItems();
    std::erase_if(skins, [](const InventoryItemRef& skin) { return !TakesStickers(*skin); });
    InventoryExtension::Sort(skins);
    ItemSelectController::Instance()->Open(std::move(skins), [sticker](const InventoryItemRef& skin) {
        InspectController::Instance()->Open(skin, sticker);
    });
}

bool UnstickStickerAction::IsSupported(const OrvexInventoryItem& item) const {
    return InventoryExtension::IsSkin(*item.Definition) &&
           std::ranges::any_of(item.ItemProperties->Properties(), [](const auto& property) {
               // Only the name of a property counts, wherever in it the word stands.
               return property.first.find("sticker") != std::string::npos;
           });
}

}  // namespace game
