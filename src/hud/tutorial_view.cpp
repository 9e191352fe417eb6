#include "hud/tutorial_view.h"

#include "engine/widgets/control.h"
#include "hud/player_controls.h"

namespace game {

REGISTER_CLASS(TutorialView);

void TutorialView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
}

void TutorialView::OnCreate() {
    _closeButton->Clicked.Add([this] { Object::Destroy(Ref<Object>(&GetObject())); });
    _closeButton->GetObject().SetActive(true);
    GetObject().SetAsLastSibling();
    if (const Ref<PlayerControls>& controls = PlayerControls::Instance()) controls->RequestDisable(this);
}

void TutorialView::OnRemoved() {
    if (const Ref<PlayerControls>& controls = PlayerControls::Instance()) controls->RequestEnable(this);
}

}  // namespace game
