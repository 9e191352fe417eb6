#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// Shows that a match is looked for, and since when. Who looks for it fills in the rest.
class SearchGameHud : public View {
public:
    // Called by the cancel button, which leaves the view as it is.
    Action<> CancelHandler;

    void SetOnline(int32_t players) { _onlinePlayerText->SetText(std::to_string(players)); }
    // Shows the ping in milliseconds.
    void SetPing(int32_t ping) { _pingText->SetText(std::to_string(ping)); }
    void SetRegion(const std::string& name) { _regionText->SetText(name); }

    // Overrides call their base.
    void OnCreate() override;
    // Shows the view; the time begins anew.
    void Show() override;
    void Hide() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<Button> _cancelButton;

private:
    void OnCancelClicked() { CancelHandler(); }
    Routine UpdateTimeRoutine();

    Ref<Text> _onlinePlayerText;
    Ref<Text> _regionText;
    Ref<Text> _pingText;
    Ref<Text> _timeText;
    RoutineHandle timer;
};

// A search view above everything else on its canvas.
class SearchGameDialog : public SearchGameHud {
public:
    void OnCreate() override;
    void Show() override;

private:
    Ref<Object> _canvasTransform;
};

}  // namespace game
