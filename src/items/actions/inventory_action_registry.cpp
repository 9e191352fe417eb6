#include "items/actions/inventory_action_registry.h"

#include "core/log/tagged_logger.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/text/format_text.h"
#include "items/actions/equip_actions.h"
#include "items/actions/screen_actions.h"
#include "items/actions/sticker_actions.h"
#include "items/actions/use_xp_item_action.h"

namespace game {

namespace {

std::vector<std::unique_ptr<InventoryAction> (*)()>& LastMakers() {
    static std::vector<std::unique_ptr<InventoryAction> (*)()> makers;
    return makers;
}

}  // namespace

struct InventoryActionRegistry::Actions {
    Actions() {
        Register<InspectAction, EquipAction, EquipSkinForCtAction, EquipSkinForTrAction,
                 EquipSkinForBothAction, UnstickStickerAction, StickAction, UseXpItemAction,
                 StickStickerAction, UnequipSkinAction, UnequipAction, BuyCaseAction, OpenAction,
                 CraftAction>();
        for (const Maker maker : LastMakers()) Register(maker());
    }

    template <class... T>
    void Register() {
        (Register(std::make_unique<T>()), ...);
    }
    void Register(std::unique_ptr<InventoryAction> action) {
        if (action->LocalizedText().empty()) {
            LoggerOf<InventoryActionRegistry>().Error(
                FormatText("Action {0} is invalid (LocalizedText is null or empty)", ToText(action->Id())));
        } else {
            all.push_back(std::move(action));
        }
    }

    std::vector<std::unique_ptr<InventoryAction>> all;
};

bool InventoryActionRegistry::AddLast(Maker maker) {
    LastMakers().push_back(maker);
    return true;
}

InventoryActionRegistry::Actions& InventoryActionRegistry::All() {
    // Each client has its own language.
    static ClientLocal<Actions> actions;
    return *actions;
}

InventoryAction& InventoryActionRegistry::GetAction(InventoryActionId id) {
    for (const std::unique_ptr<InventoryAction>& action : All().all) {
        if (action->Id() == id) return *action;
    }
    throw InvalidOperationException("There is no action " + ToText(id));
}

}  // namespace game
