/*
 * Decides what can be done with an owned item or a shop definition and opens the screen for it.
 * Each action pairs a test of the item's kind or price with an Execute that hands the reference on
 * to a controller. Execute doesn't repeat the test, so IsSupported has to be asked first.
 */
#include "items/actions/screen_actions.h"

#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "items/inspect/inspect_controller.h"
#include "items/shop/buy_case_controller.h"
#include "items/shop/craft_controller.h"
#include "items/shop/open_case_controller.h"
#include "items/shop/open_gift_controller.h"

namespace game {

using Kind = InventoryExtension;

static bool IsCaseOrPack(const OrvexInventoryItemDefinition& definition) {
    return Kind::IsCase(definition) || Kind::IsBox(definition) || Kind::IsStickerPack(definition);
}

std::string InspectAction::LocalizedText() const {
    return LocalizedTexts::Inventory::Inspect();
}

void InspectAction::Execute(const InventoryItemRef& item) {
    InspectController::Instance()->Open(item);
}

void InspectAction::Execute(const ItemDefinitionRef& definition) {
    OpenCaseController::Instance()->Open(definition);
}

// The two overloads accept different kinds, as their Execute methods open different screens: an
// owned case isn't inspected, nor is the definition of a skin.
bool InspectAction::IsSupported(const OrvexInventoryItem& item) const {
    const OrvexInventoryItemDefinition& definition = *item.Definition;
    return Kind::IsSkin(definition) || Kind::IsBadge(definition) || Kind::IsSticker(definition);
}

bool InspectAction::IsSupported(const OrvexInventoryItemDefinition& definition) const {
    return IsCaseOrPack(definition);
}

std::string BuyCaseAction::LocalizedText() const {
    return LocalizedTexts::Inventory::PurchaseDialogBuy();
}

void BuyCaseAction::Execute(const ItemDefinitionRef& definition) {
    BuyCaseController::Instance()->Open(definition);
}

bool BuyCaseAction::IsSupported(const OrvexInventoryItemDefinition& definition) const {
    return !definition.BuyPrice.empty();
}

std::string OpenAction::LocalizedText() const {
    return LocalizedTexts::Inventory::Open();
}

void OpenAction::Execute(const InventoryItemRef& item) {
    // Gifts have a screen of their own; what else IsSupported lets through is a case, a box or a
    // pack.
    if (Kind::IsGift(*item->Definition)) {
        OpenGiftController::Instance()->Open(item);
    } else {
        OpenCaseController::Instance()->Open(item);
    }
}

bool OpenAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsCaseOrPack(*item.Definition) || Kind::IsGift(*item.Definition);
}

std::string CraftAction::LocalizedText() const {
    return LocalizedTexts::Inventory::CraftTitle();
}

void CraftAction::Execute(const InventoryItemRef& item) {
    CraftController::Instance()->Open(item);
}

bool CraftAction::IsSupported(const OrvexInventoryItem& item) const {
    if (!Kind::IsCraftable(*item.Definition)) return false;
    // Both ends matter: a craftable item valued below Common is refused, Common passes, and Arcane
    // is refused, as nothing rarer could be made from it.
    const SkinValue value = Kind::GetSkinValue(*item.Definition);
    return value >= SkinValue::Common && value < SkinValue::Arcane;
}

}  // namespace game
