#pragma once

#include "core/texts/localized_texts.h"
#include "items/actions/inventory_action.h"

namespace game {

// Would use items that give experience, of which there are none yet: it fits nothing and does nothing.
class UseXpItemAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::UseXpItem; }
    std::string LocalizedText() const override { return LocalizedTexts::Inventory::ItemEquip(); }
    void Execute(const InventoryItemRef&) override {}
    void Execute(const ItemDefinitionRef&) override {}
};

}  // namespace game
