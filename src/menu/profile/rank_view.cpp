#include "menu/profile/rank_view.h"

namespace game {

REGISTER_CLASS(RankOpenView);
REGISTER_CLASS(RankCalibrationView);
REGISTER_CLASS(RankLockedView);
REGISTER_CLASS(RankView);

void RankView::SetStats(const OrvexPlayerStats&) {
    _rankOpen->Hide();
    _rankCalibration->Hide();
    _rankLocked->Show();
}

void RankView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_rankOpen));
    visit(FIELD(_rankCalibration));
    visit(FIELD(_rankLocked));
}

void RankOpenView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_rankBackground));
    visit(FIELD(_rankIcon));
    visit(FIELD(_rankName));
    visit(FIELD(_rankedWinGames));
}

}  // namespace game
