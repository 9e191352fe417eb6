#include "match/end/wait_for_next_game_view.h"

#include "core/texts/text_utils.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(WaitForNextGameView);

void WaitForNextGameView::SetText(const std::string& text) {
    _titleText->SetText(text);
}

void WaitForNextGameView::SetTimeLeft(double seconds) {
    _timeLeftText->SetText(TextUtils::FormatMinutesSeconds(seconds));
}

void WaitForNextGameView::HideTimeLeft() {
    _timeLeftText->GetObject().SetActive(false);
}

void WaitForNextGameView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_timeLeftText));
    visit(FIELD(_getBonusButton));
}

}  // namespace game
