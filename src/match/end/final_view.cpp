#include "match/end/final_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/button.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/graphic.h"

namespace game {

REGISTER_CLASS(FinalView);
REGISTER_CLASS(FinalStatisticsView);

void FinalView::OnCreate() {
    _resultButton->Clicked.Add([this] { SelectResult(true); });
    _statisticsButton->Clicked.Add([this] { SelectResult(false); });
    _closeButton->Clicked.Add([this] { CloseHandler(); });
    canvasGroup = GetRequiredComponent<game::CanvasGroup>(*this);
}

void FinalView::SelectResult(bool isResult) {
    _resultTabView->SetActive(isResult);
    _statisticsTabView->SetActive(!isResult);
    // The button of the open tab is bare.
    _resultButton->TargetGraphic()->SetEnabled(!isResult);
    _statisticsButton->TargetGraphic()->SetEnabled(isResult);
}

void FinalView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_resultButton));
    visit(FIELD(_statisticsButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_resultTabView));
    visit(FIELD(_statisticsTabView));
}

}  // namespace game
