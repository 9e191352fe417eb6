#include "hud/boards/personal_game_stats_view.h"

#include "core/texts/text_utils.h"
#include "hud/boards/personal_leader_board_view.h"
#include "ui/text_view.h"

namespace game {

REGISTER_CLASS(PersonalGameStatsView);

void PersonalGameStatsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_timerPanel));
    visit(FIELD(_timeText));
    visit(FIELD(_personalLeaderBoardView));
}

void PersonalGameStatsView::OnCreate() {
    // There is none before the match runs.
    _timeText->Hide();
}

std::vector<std::string> PersonalGameStatsView::SensitivePlayerProperties() const {
    return {"team", "score", "isDeath"};
}

void PersonalGameStatsView::Show() {
    View::Show();
    Refresh();
}

void PersonalGameStatsView::Refresh() {
    _personalLeaderBoardView->Refresh(ScoreVisible, HighlightLeaders, *PlayerComparer);
}

void PersonalGameStatsView::SetTime(double seconds) {
    _timeText->SetText(TextUtils::FormatMinutesSeconds(seconds));
}

void PersonalGameStatsView::SetTimeVisible(bool visible) {
    _timeText->SetVisible(visible);
}

void PersonalGameStatsView::SetTimerVisible(bool visible) {
    _timerPanel->SetActive(visible);
}

}  // namespace game
