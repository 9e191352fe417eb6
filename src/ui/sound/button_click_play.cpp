/*
 * Plays the sound chosen by _type when the button found in OnCreate is clicked; without a button
 * nothing is connected, and the component stays silent.
 */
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
    // There is no default case: a new InterfaceSound value needs its own case here, or its clicks
    // make no sound.
    switch (_type) {
        case SoundType::Click:
            return sounds.PlayClick();
        case SoundType::Close:
            return sounds.PlayClose();
        case SoundType::ClickTab:
            return sounds.PlayClickTab();
        case SoundType::ClickSideTab:
            return sounds.PlayClickSideTab();
    }
}

void ButtonClickPlay::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_type));
}

}  // namespace game
