#pragma once

#include "engine/widgets/control.h"
#include "ui/view.h"

namespace game {

// The modes that count for the two-years event. Each handler runs after the dialog has hidden.
class Event2YearsGameModeDialog : public View {
public:
    Action<> RampageHandler;
    Action<> SniperDuelHandler;
    Action<> CaptureTheFlagHandler;

    // Matches that are played with a lobby don't count.
    void ShowLobbyGameWarning() { _lobbyGameWarning->SetActive(true); }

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
