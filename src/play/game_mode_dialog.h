#pragma once

#include "engine/widgets/control.h"
#include "play/game_mode_selection.h"

namespace game {

// The choice of a mode and its levels as a dialog.
class GameModeDialog : public View {
public:
    Action<const std::string&, const std::vector<std::string>&> SelectHandler;
    Action<> CancelHandler;

    using View::Show;
    // Shows the choice; an empty mode is none yet.
    void Show(const std::string& mode, const std::vector<std::string>& levels) {
        ShowLobby(OrvexLobbyType::Public, mode, levels);
    }
    void ShowLobby(OrvexLobbyType lobbyType, const std::string& mode, const std::vector<std::string>& levels);
    void Hide() override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowWhetherComplete() { _playButton->SetInteractable(selection.HasMode()); }

    GameModeSelection selection;
    Ref<Button> _closeButton;
    Ref<Button> _playButton;
};

}  // namespace game
