/*
 * Shows a running search with a clock of its own, while the online count, region and ping are set
 * from outside. Show starts the clock's routine and Hide stops it and empties the texts, so the
 * next search does not begin with old values. The dialog variant also moves itself to the top of
 * its canvas.
 */
#include "net/search/search_game_hud.h"

#include <chrono>

#include "core/texts/text_utils.h"
#include "core/world/component_extensions.h"
#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(SearchGameHud);
REGISTER_CLASS(SearchGameDialog);

void SearchGameHud::OnCreate() {
    for (const Ref<Text>& text : {_onlinePlayerText, _regionText, _pingText}) text->SetText("");
    _cancelButton->Clicked.Add(this, &SearchGameHud::OnCancelClicked);
}

void SearchGameHud::Show() {
    View::Show();
    // Showing a visible view again would otherwise leave two routines writing different times into
    // one text.
    StopRoutine(timer);
    timer = StartRoutine(UpdateTimeRoutine());
}

void SearchGameHud::Hide() {
    View::Hide();
    StopAllRoutines();
    for (const Ref<Text>& text : {_onlinePlayerText, _regionText, _pingText, _timeText}) text->SetText("");
}

Routine SearchGameHud::UpdateTimeRoutine() {
    using Clock = std::chrono::steady_clock;
    // A steady clock is not moved by changes of the system's time.
    const Clock::time_point start = Clock::now();
    while (IsVisible()) {
        // The cast cuts off fractions: 59.9 seconds still count as 59.
        const auto passed = std::chrono::duration_cast<std::chrono::seconds>(Clock::now() - start);
        _timeText->SetText(TextUtils::FormatMinutesSeconds(double(passed.count())));
        co_yield Wait::Seconds(0.1f);
    }
}

void SearchGameHud::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_onlinePlayerText));
    visit(FIELD(_regionText));
    visit(FIELD(_pingText));
    visit(FIELD(_timeText));
    visit(FIELD(_cancelButton));
}

void SearchGameDialog::OnCreate() {
    SearchGameHud::OnCreate();
    const Ref<Canvas> canvas = CanvasUtils::GetCanvas(GetObject());
    if (!canvas) throw RequiredComponentException(&GetObject(), typeid(Canvas));
    _canvasTransform = Ref<Object>(&canvas->GetObject());
}

void SearchGameDialog::Show() {
    SearchGameHud::Show();
    GetObject().SetParent(_canvasTransform);
    GetObject().SetAsLastSibling();
}

}  // namespace game
