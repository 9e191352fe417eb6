#include "hud/tutorial_view.h"

#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(TutorialView);

static constexpr float shownSeconds = 12;

void TutorialView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
}

void TutorialView::OnCreate() {
    _closeButton->Clicked.Add(this, &TutorialView::Close);
    _closeButton->GetObject().SetActive(true);
    GetObject().SetAsLastSibling();
    CallLater(shownSeconds, &TutorialView::Close);
}

}  // namespace game
