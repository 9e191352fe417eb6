#pragma once

#include "engine/objects/component.h"
#include "settings/controls_settings.h"

namespace game {

class Image;
class InteractableButton;

// The crouch button, on whose object it stands: each press switches (Toggle), or it counts while it is held
// (Hold).
class ClingingButton : public Component {
public:
    // Whether the player is to crouch. Shows the image that fits, too.
    bool IsCrouching();
    // Sets how the button works. The player stands from now on.
    void SetMode(ButtonMode value);
    void ResetState();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void FlipToggle();
    void SetClickedVisual(bool clicked);

    Ref<Image> _clickedImage;
    Ref<Image> _unclickedImage;
    ButtonMode mode = ButtonMode::Toggle;
    bool isToggled = false;
    bool isClickedShown = false;
    Ref<InteractableButton> button;
};

}  // namespace game
