#pragma once

#include <string>

#include "engine/base/error.h"
#include "engine/text/enum_names.h"
#include "items/item_refs.h"

namespace game {

// The numbers that menus list their actions by.
enum class InventoryActionId : int32_t {
    Equip,
    Unequip,
    Inspect,
    Buy,
    Open,
    Craft,
    FindOnMarketplace,
    EquipSkinForCt,
    EquipSkinForTr,
    EquipSkinForBoth,
    UnequipSkin,
    Stick,
    StickSticker,
    UnstickSticker,
    UseXpItem,
    // Numbers of actions that there aren't yet.
    EquipCharm,
    UnequipCharm,
};
ENUM_NAMES(InventoryActionId, {"Equip", InventoryActionId::Equip}, {"Unequip", InventoryActionId::Unequip},
           {"Inspect", InventoryActionId::Inspect}, {"Buy", InventoryActionId::Buy},
           {"Open", InventoryActionId::Open}, {"Craft", InventoryActionId::Craft},
           {"FindOnMarketplace", InventoryActionId::FindOnMarketplace},
           {"EquipSkinForCt", InventoryActionId::EquipSkinForCt},
           {"EquipSkinForTr", InventoryActionId::EquipSkinForTr},
           {"EquipSkinForBoth", InventoryActionId::EquipSkinForBoth},
           {"UnequipSkin", InventoryActionId::UnequipSkin}, {"Stick", InventoryActionId::Stick},
           {"StickSticker", InventoryActionId::StickSticker},
           {"UnstickSticker", InventoryActionId::UnstickSticker}, {"UseXpItem", InventoryActionId::UseXpItem},
           {"EquipCharm", InventoryActionId::EquipCharm}, {"UnequipCharm", InventoryActionId::UnequipCharm});

// Something that the player can do with an item that they own, or with a kind of item that the shop offers.
// It has no state: all menus share one object of each class.
//
// Execute is for what IsSupported has just said yes to, and throws NotImplementedException for the half that
// an action never supports. It starts the action and returns; what becomes of it the player sees.
class InventoryAction {
public:
    virtual ~InventoryAction() = default;
    virtual InventoryActionId Id() const = 0;
    // The caption in the language of the moment.
    virtual std::string LocalizedText() const = 0;
    virtual void Execute(const InventoryItemRef&) const {
        throw NotImplementedException("It isn't for items that the player owns");
    }
    virtual void Execute(const ItemDefinitionRef&) const {
        throw NotImplementedException("It isn't for offers");
    }
    virtual bool IsSupported(const OrvexInventoryItem&) const { return false; }
    virtual bool IsSupported(const OrvexInventoryItemDefinition&) const { return false; }
};

}  // namespace game
