#include "hud/match_state_view.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "engine/animation/animator.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(MatchStateView);

// Seconds.
static constexpr float minimumDuration = 2;
static constexpr float announcementDuration = 6;

void MatchStateView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_animator));
}

void MatchStateView::Show(const std::string& text, float duration) {
    Show();
    _text->SetText(text);
    _animator->SetTrigger("Show");
    StartRoutine(HideRoutine(std::max(duration, minimumDuration)));
}

Routine MatchStateView::HideRoutine(float delay) {
    co_yield Wait::Seconds(delay);
    _animator->SetTrigger("Hide");
}

void MatchStateView::ShowMatchStarted() {
    Show(LocalizedTexts::GameState::MatchStarted(), announcementDuration);
}

void MatchStateView::LastRoundOnHalf() {
    Show(LocalizedTexts::GameState::LastRoundOfHalf(), announcementDuration);
}

void MatchStateView::FinalRound() {
    Show(LocalizedTexts::GameState::FinalRound(), announcementDuration);
}

}  // namespace game
