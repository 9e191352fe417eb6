#pragma once

#include "play/game_mode_selection.h"
#include "ui/button_ex.h"
#include "ui/tabs/overlay_tab_controller.h"

namespace game {

// Lets the player choose what to play, over whatever tab is open.
//
//     GameModeSelectController::Instance()->Open(LocalizedTexts::Common::Select(), lastChoice,
//                                                [this](std::optional<PlayOptions> choice) { ... });
class GameModeSelectController : public OverlayTabController<GameModeSelectController> {
public:
    // Called with the choice, or none when the player goes back. Not called when something else closes the
    // screen.
    using SelectHandler = Action<std::optional<PlayOptions>>;
    using OverlayTabController::Open;

    // Opens the screen. On an open one the arguments are replaced, and what is shown stays.
    void Open(const std::string& confirmText, OrvexLobbyType lobbyType, std::optional<PlayOptions> preset,
              SelectHandler callback);
    void Open(const std::string& confirmText, SelectHandler callback) {
        Open(confirmText, OrvexLobbyType::Public, {}, std::move(callback));
    }
    void Open(const std::string& confirmText, std::optional<PlayOptions> preset, SelectHandler callback) {
        Open(confirmText, OrvexLobbyType::Public, std::move(preset), std::move(callback));
    }

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnBackButton() override;

private:
    void Confirm();
    void ShowWhetherComplete() { _playButton->SetInteractable(selection.HasMode()); }

    GameModeSelection selection;
    Ref<ButtonEx> _playButton;

    std::optional<PlayOptions> preset;
    SelectHandler callback;
};

}  // namespace game
