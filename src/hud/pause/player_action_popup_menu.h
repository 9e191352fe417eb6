#pragma once

#include <map>
#include <vector>

#include "matchdata/player_action.h"
#include "ui/dialogs/popup_menu.h"

namespace game {

// What can be done about a player, beside their row. A part of the screen that has the rows.
class PlayerActionPopupMenu : public PopupMenu {
public:
    using PopupMenu::Show;
    // Opens the menu beside a point of the screen, to its right if wanted and possible. Nothing for the local
    // player, or when nothing can be done. ArgumentNullException "player" for nobody.
    void Show(const RoomPlayer& player, Vector2 position, bool preferRight);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnItemChosen(PopupMenuItemRef item);

    // The actions in the order of the menu.
    std::vector<PlayerActionType> _ids;
    RoomPlayer targetPlayer;
    std::map<PopupMenuItemRef, const IPlayerAction*> actionsByItem;
};

}  // namespace game
