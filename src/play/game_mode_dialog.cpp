/*
 * Wraps a GameModeSelection in a dialog that ends in SelectHandler or CancelHandler. The selection
 * reports changes to ShowWhetherComplete, which enables the play button only while a mode is
 * chosen.
 */
#include "play/game_mode_dialog.h"

namespace game {

REGISTER_CLASS(GameModeDialog);

void GameModeDialog::OnCreate() {
    selection.Init(Action<>(this, &GameModeDialog::ShowWhetherComplete));
    _playButton->Clicked.Add([this] {
        // Taken before Hide, which clears the selection.
        const PlayOptions choice = selection.Selected();
        SelectHandler(choice.GameMode, choice.Levels);
        Hide();
    });
    _closeButton->Clicked.Add([this] {
        CancelHandler();
        Hide();
    });
}

void GameModeDialog::ShowLobby(OrvexLobbyType lobbyType, const std::string& mode,
                               const std::vector<std::string>& levels) {
    View::Show();
    selection.SetLobbyType(lobbyType);
    selection.Select(mode, levels);
    // Sets the play button for the initial choice too, whether or not Select reports a change.
    ShowWhetherComplete();
}

void GameModeDialog::Hide() {
    View::Hide();
    selection.Clear();
}

void GameModeDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    selection.VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_playButton));
}

}  // namespace game
