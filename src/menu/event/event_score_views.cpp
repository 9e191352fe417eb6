#include "menu/event/event_score_views.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "profile/event_profile_manager.h"

namespace game {

REGISTER_CLASS(Event2YearsView);
REGISTER_CLASS(EventScoreView);
REGISTER_CLASS(EventStateView);
REGISTER_CLASS(EventScoreProgressView);

void Event2YearsView::SetDaysLeft(int days) {
    _text->SetText(FormatText(LocalizedTexts::TwoYearsEvent::DaysLeft(), days));
}

void Event2YearsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

void EventScoreView::SetScore(int score) {
    _scoreText->SetText(std::to_string(score));
    _scoreText->GetObject().SetActive(score > 0);
}

void EventScoreView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_scoreText));
}

void EventStateView::SetState(int score, bool isOpen) {
    _score->SetText(std::to_string(score));
    for (const Ref<Object>& mark : _blockedItems) mark->SetActive(!isOpen);
}

void EventStateView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_blockedItems));
    visit(FIELD(_score));
}

void EventScoreProgressView::Init(int count, int score) {
    labels.emplace(_scoreView, count);
    fullWidth = _itemWidth * float(count);
    Refresh(count, score);
}

void EventScoreProgressView::Refresh(int count, int score) {
    const EventProfileManager& event = *EventProfileManager::Instance();
    labels->Reset();
    float width = 0;
    int previous = 0;
    for (int i = 0; i < count; ++i) {
        const int threshold = event.GetScoreByIndex(i);
        if (i > 0 && score >= threshold) {
            width = i == count - 1 ? fullWidth : width + _itemWidth;
        } else if (i > 0 && previous < score) {
            width += _itemWidth * float(score - previous) / float(threshold - previous);
        }
        labels->Get()->SetScore(threshold);
        _progressImage->SetWidth(width);
        previous = threshold;
    }
    labels->HideUnused();
}

void EventScoreProgressView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_scoreView));
    visit(FIELD(_progressImage));
    visit(FIELD(_itemWidth));
}

}  // namespace game
