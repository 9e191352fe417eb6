#include "hud/pause/player_action_popup_menu.h"

#include "matchdata/player_action_registry.h"

namespace game {

REGISTER_CLASS(PlayerActionPopupMenu);

void PlayerActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const PlayerActionType id : _ids) {
        const IPlayerAction* action = PlayerActionRegistry::GetAction(id);
        if (!action) continue;
        const auto item = std::make_shared<PopupMenuItem>(action->LocalizedText());
        AddItem(item);
        actionsByItem[item] = action;
    }
    ActionHandler = {this, &PlayerActionPopupMenu::OnItemChosen};
}

void PlayerActionPopupMenu::Show(const RoomPlayer& player, Vector2 position, bool preferRight) {
    if (!player) throw ArgumentNullException("player");
    if (player.IsLocal()) return;
    PopupMenu::Show(position, preferRight);
    targetPlayer = player;
    ShowItems([&](const PopupMenuItemRef& item) { return actionsByItem.at(item)->IsSupported(player); });
}

void PlayerActionPopupMenu::OnItemChosen(PopupMenuItemRef item) {
    PlayerActionRegistry::ExecuteAction(actionsByItem.at(item)->Id(), targetPlayer);
}

void PlayerActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
