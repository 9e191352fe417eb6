#include "items/shop/screen_button.h"

namespace game {

REGISTER_CLASS(ScreenButton);

void ScreenButton::OnCreate() {
    Find<Button>()->Clicked.Add(this, &ScreenButton::OnClick);
}

void ScreenButton::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_screen));
}

}  // namespace game
