#include "items/actions/inventory_action_registry.h"

#include <algorithm>
#include <vector>

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "core/world/team.h"
#include "engine/base/client.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "items/inventory_tab_controller.h"
#include "items/item_select_controller.h"
#include "items/shop/buy_case_controller.h"
#include "items/shop/craft_controller.h"
#include "items/shop/open_case_controller.h"
#include "items/shop/open_gift_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/sound/sound_manager.h"

namespace game {
namespace {

using Kind = InventoryExtension;
using Texts = LocalizedTexts::Inventory;

// --- putting on and taking off ---

bool IsSkin(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->IsSkinItemDefinition(*item.Definition);
}

bool IsBadge(const OrvexInventoryItem& item) {
    return InventoryManager::Instance()->IsBadgeItemDefinition(*item.Definition);
}

// Asks the back end behind a wait box, then draws the inventory's cells again, whatever came of it.
class EquippingAction : public InventoryAction {
public:
    void Execute(const InventoryItemRef& item) const final { Run(item); }

protected:
    virtual Task<> ChangeFlags(const OrvexInventoryItem& item) const = 0;

private:
    Task<> Run(InventoryItemRef item) const {
        const Task<> change = ChangeFlags(*item);
        co_await BackendActionRunner::AsyncComplete(change);
        if (!change.IsFaulted()) SoundManager::Instance()->PlayEquipSkin();
        // The player may have left the menu meanwhile.
        if (InventoryTabController::Instance()) InventoryTabController::Instance()->RefreshPage();
    }
};

// Puts on a badge that others see; there is one at a time.
class EquipAction : public EquippingAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Equip; }
    std::string LocalizedText() const override { return Texts::ItemEquip(); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsBadge(item) && !Kind::IsEquipped(item);
    }

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) const override {
        return InventoryManager::Instance()->SetEquippedFlags(item);
    }
};

class UnequipAction : public EquippingAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Unequip; }
    std::string LocalizedText() const override { return Texts::ItemUnequip(); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsBadge(item) && Kind::IsEquipped(item);
    }

protected:
    // The same call puts badges on and takes them off.
    Task<> ChangeFlags(const OrvexInventoryItem& item) const override {
        return InventoryManager::Instance()->SetEquippedFlags(item);
    }
};

// Puts on a skin, for the matches that they play in this team. The weapon's other skins go off for it.
class EquipSkinForTeamAction : public EquippingAction {
public:
    std::string LocalizedText() const override {
        return Texts::ItemEquip() + (team == Team::Ct ? " CT" : " TR");
    }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsSkin(item) && !Kind::IsEquippedFor(item, team);
    }

protected:
    explicit EquipSkinForTeamAction(Team team) : team(team) {}
    Task<> ChangeFlags(const OrvexInventoryItem& item) const override {
        return InventoryManager::Instance()->SetEquippedFlagsFor(item, team);
    }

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
    InventoryActionId Id() const override { return InventoryActionId::EquipSkinForBoth; }
    std::string LocalizedText() const override { return Texts::ItemEquip(); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsSkin(item) && !Kind::IsEquippedForAnyTeam(item);
    }

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) const override {
        return InventoryManager::Instance()->SetEquippedFlagsForBoth(item);
    }
};

// Takes a skin off, for both teams.
class UnequipSkinAction : public EquippingAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::UnequipSkin; }
    std::string LocalizedText() const override { return Texts::ItemUnequip(); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsSkin(item) && Kind::IsEquippedForAnyTeam(item);
    }

protected:
    Task<> ChangeFlags(const OrvexInventoryItem& item) const override {
        return InventoryManager::Instance()->SetUnEquippedFlags(item);
    }
};

// --- going to a screen ---

bool IsCaseOrPack(const OrvexInventoryItemDefinition& definition) {
    return Kind::IsCase(definition) || Kind::IsBox(definition) || Kind::IsStickerPack(definition);
}

// Looks at a skin, a badge or a sticker from all sides; or at what a case, a box or a pack of the shop may
// hold.
class InspectAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Inspect; }
    std::string LocalizedText() const override { return Texts::Inspect(); }
    void Execute(const InventoryItemRef& item) const override { InspectController::Instance()->Open(item); }
    void Execute(const ItemDefinitionRef& definition) const override {
        OpenCaseController::Instance()->Open(definition);
    }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        const OrvexInventoryItemDefinition& definition = *item.Definition;
        return Kind::IsSkin(definition) || Kind::IsBadge(definition) || Kind::IsSticker(definition);
    }
    bool IsSupported(const OrvexInventoryItemDefinition& definition) const override {
        return IsCaseOrPack(definition);
    }
};

// Goes to buying anything that has a price.
class BuyCaseAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Buy; }
    std::string LocalizedText() const override { return Texts::PurchaseDialogBuy(); }
    void Execute(const ItemDefinitionRef& definition) const override {
        BuyCaseController::Instance()->Open(definition);
    }
    bool IsSupported(const OrvexInventoryItemDefinition& definition) const override {
        return !definition.BuyPrice.empty();
    }
};

// Opens a case, a box, a gift or a pack of stickers.
class OpenAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Open; }
    std::string LocalizedText() const override { return Texts::Open(); }
    void Execute(const InventoryItemRef& item) const override {
        if (Kind::IsGift(*item->Definition)) {
            OpenGiftController::Instance()->Open(item);
        } else {
            OpenCaseController::Instance()->Open(item);
        }
    }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return IsCaseOrPack(*item.Definition) || Kind::IsGift(*item.Definition);
    }
};

// Goes to giving ten skins for a rarer one; there is none above the rarest.
class CraftAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Craft; }
    std::string LocalizedText() const override { return Texts::CraftTitle(); }
    void Execute(const InventoryItemRef& item) const override { CraftController::Instance()->Open(item); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        if (!Kind::IsCraftable(*item.Definition)) return false;
        const SkinValue value = Kind::GetSkinValue(*item.Definition);
        return value >= SkinValue::Common && value < SkinValue::Arcane;
    }
};

// --- stickers ---

bool IsSticker(const InventoryItemRef& item) {
    return Kind::IsSticker(*item->Definition);
}

// Knives have no place for them.
bool TakesStickers(const OrvexInventoryItem& skin) {
    const InventoryManager& inventory = *InventoryManager::Instance();
    return !WeaponIdExtensions::IsKnife(inventory.GetSkinDefinition(skin.Definition->Id)->WeaponId());
}

// Puts a sticker on the skin of a gun: the player chooses one of theirs, then its place on the weapon.
class StickAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::Stick; }
    std::string LocalizedText() const override { return Texts::StickSticker(); }
    void Execute(const InventoryItemRef& skin) const override {
        OrvexInventoryItems stickers = InventoryManager::Instance()->GetInventoryItems();
        std::erase_if(stickers, std::not_fn(IsSticker));
        Kind::Sort(stickers);
        ItemSelectController::Instance()->Open(std::move(stickers), [skin](const InventoryItemRef& sticker) {
            InspectController::Instance()->Open(skin, sticker);
        });
    }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return Kind::IsSkin(*item.Definition) && TakesStickers(item) &&
               std::ranges::any_of(InventoryManager::Instance()->GetInventoryItems(), IsSticker);
    }
};

// Puts this sticker on a skin that the player chooses.
class StickStickerAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::StickSticker; }
    std::string LocalizedText() const override { return Texts::ItemEquip(); }
    void Execute(const InventoryItemRef& sticker) const override {
        OrvexInventoryItems skins = InventoryManager::Instance()->GetSkinInventoryItems();
        std::erase_if(skins, [](const InventoryItemRef& skin) { return !TakesStickers(*skin); });
        Kind::Sort(skins);
        ItemSelectController::Instance()->Open(std::move(skins), [sticker](const InventoryItemRef& skin) {
            InspectController::Instance()->Open(skin, sticker);
        });
    }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return Kind::IsSticker(*item.Definition);
    }
};

// Offered for a skin with stickers. Taking them off isn't possible yet: it does nothing.
class UnstickStickerAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::UnstickSticker; }
    std::string LocalizedText() const override { return "Unstick"; }
    void Execute(const InventoryItemRef&) const override {}
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return Kind::IsSkin(*item.Definition) &&
               std::ranges::any_of(item.ItemProperties->Properties(), [](const auto& property) {
                   return property.first.find("sticker") != std::string::npos;
               });
    }
};

// Would use items that give experience, of which there are none yet: it fits nothing and does nothing.
class UseXpItemAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::UseXpItem; }
    std::string LocalizedText() const override { return Texts::ItemEquip(); }
    void Execute(const InventoryItemRef&) const override {}
    void Execute(const ItemDefinitionRef&) const override {}
};

// --- all of them ---

using Actions = std::vector<std::unique_ptr<InventoryAction>>;

template <class... T>
Actions MakeOneOfEach() {
    Actions actions;
    (actions.push_back(std::make_unique<T>()), ...);
    return actions;
}

// Make the actions of other modules.
std::vector<std::unique_ptr<InventoryAction> (*)()>& LastMakers() {
    static std::vector<std::unique_ptr<InventoryAction> (*)()> makers;
    return makers;
}

Actions MakeActions() {
    Actions all = MakeOneOfEach<InspectAction, EquipAction, EquipSkinForCtAction, EquipSkinForTrAction,
                                EquipSkinForBothAction, UnstickStickerAction, StickAction, UseXpItemAction,
                                StickStickerAction, UnequipSkinAction, UnequipAction, BuyCaseAction,
                                OpenAction, CraftAction>();
    for (const auto make : LastMakers()) all.push_back(make());
    std::erase_if(all, [](const std::unique_ptr<InventoryAction>& action) {
        if (!action->LocalizedText().empty()) return false;
        LoggerOf<InventoryActionRegistry>().Error(
            FormatText("Action {0} is invalid (LocalizedText is null or empty)", action->Id()));
        return true;
    });
    return all;
}

// Each client has its own language.
ClientLocal<Actions> actions;

}  // namespace

bool InventoryActionRegistry::AddLast(std::unique_ptr<InventoryAction> (*make)()) {
    LastMakers().push_back(make);
    return true;
}

const InventoryAction& InventoryActionRegistry::GetAction(InventoryActionId id) {
    if (actions->empty()) *actions = MakeActions();
    for (const std::unique_ptr<InventoryAction>& action : *actions) {
        if (action->Id() == id) return *action;
    }
    throw InvalidOperationException("There is no action " + ToText(id));
}

}  // namespace game
