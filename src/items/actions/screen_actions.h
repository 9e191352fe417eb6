#pragma once

#include "items/actions/inventory_action.h"

namespace game {

// Looks at a skin, a badge or a sticker from all sides; or at what a case, a box or a pack of the shop may
// hold.
class InspectAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Inspect; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& item) override;
    void Execute(const ItemDefinitionRef& definition) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
    bool IsSupported(const OrvexInventoryItemDefinition& definition) const override;
};

// Goes to buying anything that has a price.
class BuyCaseAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Buy; }
    std::string LocalizedText() const override;
    void Execute(const ItemDefinitionRef& definition) override;
    bool IsSupported(const OrvexInventoryItemDefinition& definition) const override;
};

// Opens a case, a box, a gift or a pack of stickers.
class OpenAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Open; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& item) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

// Goes to giving ten skins for a rarer one; there is none above the rarest.
class CraftAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Craft; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& item) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

}  // namespace game
