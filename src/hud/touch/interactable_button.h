#pragma once

#include "engine/base/event.h"
#include "hud/touch/interactable_zone.h"

namespace game {

// A zone that is pressed or not.
class InteractableButton : public InteractableZone {
public:
    bool IsButton() const { return isButton; }

    Event<> OnButtonDownEvent;
    // Raised in every frame after that, while the button is held.
    Event<> OnButtonStayActiveEvent;
    Event<> OnButtonUpEvent;

protected:
    void OnTouchEnd(const TouchData& touch) override;
    void OnTouchDown(const TouchData& touch) override;
    void OnTouchStayActive(const TouchData& touch) override;

private:
    bool isButton = false;
};

}  // namespace game
