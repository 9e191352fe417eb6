/*
 * Offers the choice of a mode as an overlay tab and passes the result to the callback given to
 * Open. Confirming passes the selected options, going back passes nullopt. Preset and callback
 * last for one opening.
 */
#include "play/game_mode_select_controller.h"

namespace game {

REGISTER_CLASS(GameModeSelectController);

void GameModeSelectController::Open(const std::string& confirmText, OrvexLobbyType lobbyType,
                                    std::optional<PlayOptions> newPreset, SelectHandler newCallback) {
    // Everything is stored before the base class opens the tab, because OnOpen reads the preset.
    selection.SetLobbyType(lobbyType);
    preset = std::move(newPreset);
    callback = std::move(newCallback);
    _playButton->GetText()->SetText(confirmText);
    OverlayTabController::Open();
}

void GameModeSelectController::Init() {
    OverlayTabController::Init();
    selection.Init(Action<>(this, &GameModeSelectController::ShowWhetherComplete));
    _playButton->Clicked.Add(this, &GameModeSelectController::Confirm);
}

void GameModeSelectController::OnOpen() {
    if (preset) {
        selection.Select(preset->GameMode, preset->Levels);
    } else {
        selection.Clear();
    }
    ShowWhetherComplete();
}

void GameModeSelectController::Confirm() {
    // Has to precede Close, since OnClose clears both the selection and the callback.
    callback(selection.Selected());
    Close();
}

void GameModeSelectController::OnBackButton() {
    callback(std::nullopt);
    OverlayTabController::OnBackButton();
}

void GameModeSelectController::OnClose() {
    selection.Clear();
    preset.reset();
    // Releases whatever the callback has captured.
    callback = nullptr;
}

void GameModeSelectController::VisitFields(FieldVisitor& visit) {
    OverlayTabController::VisitFields(visit);
    selection.VisitFields(visit);
    visit(FIELD(_playButton));
}

}  // namespace game
