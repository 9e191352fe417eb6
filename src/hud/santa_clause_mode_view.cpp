#include "hud/santa_clause_mode_view.h"

#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(SantaClausDamageView);
REGISTER_CLASS(SantaClauseModeView);

void SantaClausDamageView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_progressBar));
}

void SantaClausDamageView::SetProgress(double value) {
    _progressBar->SetFillAmount(float(value));
}

void SantaClauseModeView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_radarEffect));
    visit(FIELD(_santaDamageView));
    visit(FIELD(_gameOverView));
}

}  // namespace game
