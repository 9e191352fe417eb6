/*
 * Forwards clicks to SelectedHandler, which is read at each click and so can be set after
 * OnCreate.
 */
#include "play/game_mode_button.h"

namespace game {

REGISTER_CLASS(GameModeButton);

void GameModeButton::OnCreate() {
    _button->Clicked.Add([this] { SelectedHandler(); });
}

void GameModeButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_unselectedColor));
    visit(FIELD(_selectedColor));
    visit(FIELD(_button));
}

}  // namespace game
