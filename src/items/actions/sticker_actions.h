#pragma once

#include "items/actions/inventory_action.h"

namespace game {

// For the skin of a gun: choose one of the player's stickers, then its place on the weapon.
class StickAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Stick; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& skin) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

// For a sticker: choose the skin that gets it.
class StickStickerAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::StickSticker; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& sticker) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

// For a skin with stickers. Taking them off isn't possible yet: it does nothing.
class UnstickStickerAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::UnstickSticker; }
    std::string LocalizedText() const override { return "Unstick"; }
    void Execute(const InventoryItemRef&) override {}
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

}  // namespace game
