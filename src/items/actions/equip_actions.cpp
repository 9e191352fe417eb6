#include "items/actions/equip_actions.h"

#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inventory_tab_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/sound/sound_manager.h"

namespace game {

static bool IsSkin(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->IsSkinItemDefinition(*item.Definition);
}

static bool IsBadge(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->IsBadgeItemDefinition(*item.Definition);
}

void EquippingAction::Execute(const InventoryItemRef& item) {
    Run(item);
}

Task<> EquippingAction::Run(InventoryItemRef item) {
    const Task<> change = ChangeFlags(*item);
    co_await BackendActionRunner::AsyncComplete(change);
    if (!change.IsFaulted()) SoundManager::Instance()->PlayEquipSkin();
    // The player may have left the menu meanwhile.
    if (InventoryTabController::Instance()) InventoryTabController::Instance()->RefreshPage();
}

std::string EquipAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemEquip();
}

bool EquipAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsBadge(item) && !InventoryExtension::IsEquipped(item);
}

Task<> EquipAction::ChangeFlags(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->SetEquippedFlags(item);
}

std::string UnequipAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemUnequip();
}

bool UnequipAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsBadge(item) && InventoryExtension::IsEquipped(item);
}

Task<> UnequipAction::ChangeFlags(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->SetEquippedFlags(item);
}

std::string EquipSkinForTeamAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemEquip() + (team == Team::Ct ? " CT" : " TR");
}

bool EquipSkinForTeamAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsSkin(item) && !InventoryExtension::IsEquippedFor(item, team);
}

Task<> EquipSkinForTeamAction::ChangeFlags(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->SetEquippedFlagsFor(item, team);
}

std::string EquipSkinForBothAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemEquip();
}

bool EquipSkinForBothAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsSkin(item) && !InventoryExtension::IsEquippedForAnyTeam(item);
}

Task<> EquipSkinForBothAction::ChangeFlags(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->SetEquippedFlagsForBoth(item);
}

std::string UnequipSkinAction::LocalizedText() const {
    return LocalizedTexts::Inventory::ItemUnequip();
}

bool UnequipSkinAction::IsSupported(const OrvexInventoryItem& item) const {
    return IsSkin(item) && InventoryExtension::IsEquippedForAnyTeam(item);
}

Task<> UnequipSkinAction::ChangeFlags(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->SetUnEquippedFlags(item);
}

}  // namespace game
