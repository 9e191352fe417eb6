#include "ui/sound/button_click_play.h"

#include "engine/widgets/control.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(ButtonClickPlay);

void ButtonClickPlay::OnCreate() {
    if (const Ref<Button> button = Find<Button>()) button->Clicked.Add(this, &ButtonClickPlay::OnClick);
}

void ButtonClickPlay::OnClick() {
    SoundManager& sounds = *SoundManager::Instance();
    switch (_type) {
        case InterfaceSound::Click:
            return sounds.PlayClick();
        case InterfaceSound::Close:
            return sounds.PlayClose();
        case InterfaceSound::ClickTab:
            return sounds.PlayClickTab();
        case InterfaceSound::ClickSideTab:
            return sounds.PlayClickSideTab();
    }
}

void ButtonClickPlay::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_type));
}

}  // namespace game
