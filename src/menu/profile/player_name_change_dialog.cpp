/*
 * Wires up the name dialog: its button and the field's submission both lead to Confirm, which runs
 * the caller's handler and then hides the dialog. The handler gets no argument and reads the text
 * through Name().
 */
#include "menu/profile/player_name_change_dialog.h"

namespace game {

REGISTER_CLASS(PlayerNameChangeDialog);
REGISTER_CLASS(PlayerNameView);

void PlayerNameChangeDialog::OnCreate() {
    BaseDialog::OnCreate();
    // A new name takes the place of the old one.
    _inputField->SetSelectsAll(true);
    _okButton->Clicked.Add(this, &PlayerNameChangeDialog::Confirm);
    _inputField->Submitted.Add(this, &PlayerNameChangeDialog::Confirm);
}

void PlayerNameChangeDialog::Confirm() {
    ActionHandler();
    Hide();
}

void PlayerNameChangeDialog::VisitFields(FieldVisitor& visit) {
    BaseDialog::VisitFields(visit);
    visit(FIELD(_inputField));
    visit(FIELD(_okButton));
}

void PlayerNameView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_inputField));
}

}  // namespace game
