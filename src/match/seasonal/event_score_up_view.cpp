#include "match/seasonal/event_score_up_view.h"

#include "core/coroutine_runner.h"
#include "engine/objects/loop.h"
#include "engine/text/format_text.h"
#include "engine/widgets/rect_placement.h"
#include "engine/widgets/text.h"
#include "profile/event_profile_manager.h"

namespace game {

REGISTER_CLASS(EventScoreUpView);

void EventScoreUpView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_currentXpProgress));
    visit(FIELD(_earnedXpProgress));
    visit(FIELD(_scoreText));
    visit(FIELD(_earnedXpDescriptionText));
    visit(FIELD(_animationSpeed));
    visit(FIELD(_awakeDuration));
    visit(FIELD(_statusText));
}

void EventScoreUpView::SetScore(int score, int next) {
    _scoreText->SetText(FormatText(scoreFormat, score, next));
}

void EventScoreUpView::Show(int earnedScore) {
    View::Show();
    scoreFormat = _scoreText->GetText();
    barWidth = RectPlacement::Of(*_currentXpProgress->GetObject().Parent()).Width();
    const EventProfileManager& event = *EventProfileManager::Instance();
    int previous = 0, next = 0;
    event.GetScoreInterval(previous, next);
    const int score = event.GetPlayerScore();
    _earnedXpProgress->SetWidth(0);
    _earnedXpDescriptionText->SetText(FormatText("{0} (Earned score)", earnedScore));
    if (next < 1) {
        _currentXpProgress->SetWidth(barWidth);
        SetScore(score, event.GetEventCompeteScore());
        return;
    }
    _currentXpProgress->SetWidth(barWidth * float(score - previous) / float(next - previous));
    SetScore(score, next);
    // The animation goes on when the player looks at another tab.
    CoroutineRunner::Instance()->StartRoutine(ScoreCountUp(earnedScore, score, previous, next));
}

Routine EventScoreUpView::ScoreCountUp(int earnedScore, int score, int previous, int next) {
    const float interval = float(next - previous);
    const float speed = interval / _animationSpeed;
    co_yield Wait::Seconds(_awakeDuration);
    for (float shown = 0; shown < float(earnedScore); shown += speed * Time::Delta()) {
        const bool isFull = shown + float(score) >= float(next);
        _earnedXpProgress->SetWidth(isFull ? barWidth - _currentXpProgress->Width()
                                           : shown * barWidth / interval);
        SetScore(int(shown + float(score)), next);
        co_yield nullptr;
    }
}

void EventScoreUpView::Show(const std::string& message) {
    View::Show();
    for (const Ref<RectPlacement>& bar : {_currentXpProgress, _earnedXpProgress})
        bar->GetObject().SetActive(false);
    for (const Ref<Text>& text : {_scoreText, _earnedXpDescriptionText}) text->GetObject().SetActive(false);
    _statusText->SetText(message);
}

}  // namespace game
