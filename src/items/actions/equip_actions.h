#pragma once

#include "core/world/team.h"
#include "engine/base/task.h"
#include "items/actions/inventory_action.h"

namespace game {

// The base of what puts an item on the player or takes it off: asks the back end behind a wait box, then
// draws the inventory's cells again, whatever came of it.
class EquippingAction : public InventoryAction {
public:
    using InventoryAction::Execute;
    void Execute(const InventoryItemRef& item) final;

protected:
    virtual Task<> ChangeFlags(const OrvexInventoryItem& item) = 0;

private:
    Task<> Run(InventoryItemRef item);
};

// Puts on a badge that others see; there is one at a time.
class EquipAction : public EquippingAction {
public:
    using EquippingAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Equip; }
    std::string LocalizedText() const override;
    bool IsSupported(const OrvexInventoryItem& item) const override;

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) override;
};

class UnequipAction : public EquippingAction {
public:
    using EquippingAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::Unequip; }
    std::string LocalizedText() const override;
    bool IsSupported(const OrvexInventoryItem& item) const override;

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) override;
};

// Puts on a skin, for the matches that they play in this team. The weapon's other skins go off for it.
class EquipSkinForTeamAction : public EquippingAction {
public:
    using EquippingAction::IsSupported;
    std::string LocalizedText() const override;
    bool IsSupported(const OrvexInventoryItem& item) const override;

protected:
    explicit EquipSkinForTeamAction(Team team) : team(team) {}
    Task<> ChangeFlags(const OrvexInventoryItem& item) override;

private:
    const Team team;
};

class EquipSkinForCtAction : public EquipSkinForTeamAction {
public:
    EquipSkinForCtAction() : EquipSkinForTeamAction(Team::Ct) {}
    InventoryActionId Id() const override { return InventoryActionId::EquipSkinForCt; }
};

class EquipSkinForTrAction : public EquipSkinForTeamAction {
public:
    EquipSkinForTrAction() : EquipSkinForTeamAction(Team::Tr) {}
    InventoryActionId Id() const override { return InventoryActionId::EquipSkinForTr; }
};

// Puts on a skin for each team that can have the weapon.
class EquipSkinForBothAction : public EquippingAction {
public:
    using EquippingAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::EquipSkinForBoth; }
    std::string LocalizedText() const override;
    bool IsSupported(const OrvexInventoryItem& item) const override;

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) override;
};

// Takes a skin off, for both teams.
class UnequipSkinAction : public EquippingAction {
public:
    using EquippingAction::IsSupported;
    InventoryActionId Id() const override { return InventoryActionId::UnequipSkin; }
    std::string LocalizedText() const override;
    bool IsSupported(const OrvexInventoryItem& item) const override;

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) override;
};

}  // namespace game
