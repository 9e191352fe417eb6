#pragma once

#include "items/actions/inventory_action.h"

namespace game {

// Puts a sticker on the skin of a gun: the player chooses one of theirs, then its place on the weapon.
class StickAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Stick; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& skin) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

// Puts this sticker on a skin that the player chooses.
class StickStickerAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    using InventoryAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::StickSticker; }
    std::string LocalizedText() const override;
    void Execute(const InventoryItemRef& sticker) override;
    bool IsSupported(const OrvexInventoryItem& item) const override;
};

// Offered for a skin with stickers. Taking them off isn't possible yet: it does nothing.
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
