/*
 * Lets the player pick one of three event modes or close the dialog. OnCreate wires the buttons
 * once and starts with the lobby warning hidden, until ShowLobbyGameWarning turns it on.
 */
#include "play/event_2years_game_mode_dialog.h"

#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(Event2YearsGameModeDialog);

void Event2YearsGameModeDialog::OnCreate() {
    _closeButton->Clicked.Add([this] { Hide(); });
    _lobbyGameWarning->SetActive(false);
    // Holds pointers to the handlers, which are read at the click, so they can be assigned or
    // replaced after OnCreate.
    const std::pair<Ref<Button>, Action<>*> modes[] = {{_rampageButton, &RampageHandler},
                                                       {_sniperDuelButton, &SniperDuelHandler},
                                                       {_captureTheFlagButton, &CaptureTheFlagHandler}};
    for (const auto& [button, handler] : modes) {
        button->Clicked.Add([this, handler = handler] {
            Hide();
            (*handler)();
        });
    }
}

void Event2YearsGameModeDialog::Show() {
    View::Show();
    // Moves the dialog directly under the canvas, so that being the last sibling puts it above
    // everything there.
    GetObject().SetParent(Ref<Object>(&CanvasUtils::GetCanvas(GetObject())->GetObject()));
    GetObject().SetAsLastSibling();
}

void Event2YearsGameModeDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_rampageButton));
    visit(FIELD(_sniperDuelButton));
    visit(FIELD(_captureTheFlagButton));
    visit(FIELD(_lobbyGameWarning));
}

}  // namespace game
