#include "hud/touch/clinging_button.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"
#include "hud/touch/interactable_button.h"

namespace game {

REGISTER_CLASS(ClingingButton);

void ClingingButton::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_clickedImage));
    visit(FIELD(_unclickedImage));
}

void ClingingButton::OnCreate() {
    button = GetRequiredComponent<InteractableButton>(*this);
    button->OnButtonDownEvent.Add(this, &ClingingButton::FlipToggle);
    // Whatever the template shows.
    isClickedShown = true;
    SetClickedVisual(false);
}

bool ClingingButton::IsCrouching() {
    const bool crouching = mode == ButtonMode::Toggle ? isToggled : button->IsButton();
    SetClickedVisual(crouching);
    return crouching;
}

void ClingingButton::SetMode(ButtonMode value) {
    mode = value;
    ResetState();
}

void ClingingButton::ResetState() {
    isToggled = false;
    SetClickedVisual(false);
}

void ClingingButton::FlipToggle() {
    isToggled = !isToggled;
    SetClickedVisual(isToggled);
}

void ClingingButton::SetClickedVisual(bool clicked) {
    if (clicked == isClickedShown) return;
    _clickedImage->SetEnabled(clicked);
    _unclickedImage->SetEnabled(!clicked);
    isClickedShown = clicked;
}

}  // namespace game
