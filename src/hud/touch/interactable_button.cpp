/*
 * Turns the touches of a zone into a pressed state and events. The state is set first, so
 * listeners that ask IsButton get the new one.
 */
#include "hud/touch/interactable_button.h"

namespace game {

REGISTER_CLASS(InteractableButton);

void InteractableButton::OnTouchDown(const TouchData& touch) {
    isButton = true;
    OnButtonDownEvent();
}

void InteractableButton::OnTouchStayActive(const TouchData& touch) {
    isButton = true;
    OnButtonStayActiveEvent();
}

void InteractableButton::OnTouchEnd(const TouchData& touch) {
    isButton = false;
    OnButtonUpEvent();
}

}  // namespace game
