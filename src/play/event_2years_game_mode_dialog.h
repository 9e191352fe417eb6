#pragma once

#include "engine/widgets/back_handler.h"
#include "engine/widgets/control.h"
#include "ui/view.h"

namespace game {

// The modes that count for the two-years event. Each handler runs after the dialog has hidden.
class Event2YearsGameModeDialog : public View, public BackHandler {
public:
    Action<> RampageHandler;
    Action<> SniperDuelHandler;
    Action<> CaptureTheFlagHandler;

    // Shows that matches which are played with a lobby don't count.
    void ShowLobbyGameWarning() { _lobbyGameWarning->SetActive(true); }

    // Shows the dialog over all of the menu.
    void Show() override;
    void OnBack() override { Hide(); }
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _closeButton;
    Ref<Button> _rampageButton;
    Ref<Button> _sniperDuelButton;
    Ref<Button> _captureTheFlagButton;
    Ref<Object> _lobbyGameWarning;
};

}  // namespace game
