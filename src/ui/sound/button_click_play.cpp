#include "ui/sound/button_click_play.h"

#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(ButtonClickPlay);

void ButtonClickPlay::OnCreate() {
    if (const Ref<Button> button = Find<Button>()) button->Clicked.Add(this, &ButtonClickPlay::OnClick);
}

void ButtonClickPlay::OnClick() {
    SoundManager::Instance()->Requested(_type);
}

void ButtonClickPlay::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_type));
}

}  // namespace game
