#pragma once

#include "engine/objects/component.h"
#include "player/player_inputs.h"

namespace game {

class AimingArea;
class CanvasGroup;
class ClingingButton;
class DoubleTapArea;
class FloatingJoystick;
class InteractableButton;
class ItemSelectArea;
class RectPlacement;
class ShootArea;
class TouchHandler;
struct ControlsCustomSettings;
struct ControlsSettings;

// The touch controls: all that is on the screen of a phone to play with, and what they say together.
class TouchController : public Component {
public:
    // The areas in which weapons and grenades are chosen. The HUD listens to them as well.
    Ref<ItemSelectArea> WeaponSelectArea;
    Ref<ItemSelectArea> GrenadeSelectArea;

    // Gives the zones their fingers. A second call changes nothing.
    void Initialize();
    // Reads the fingers of this frame.
    void HandleTouches();
    // To be called in frames in which nobody reads them.
    void ReleaseLifted();
    // What the controls said then.
    const PlayerInputs& GetPlayerInputs() const { return inputs; }

    void SetControlsSettings(const ControlsSettings& settings);
    // Puts the controls where the player wants them. Buttons that are hidden now stay where they are.
    void ApplyCustomization(const ControlsCustomSettings& custom);

    // Whether anything of the controls can be seen; off while somebody else than fingers plays.
    void SetShown(bool shown);
    // Shows or hides the buttons that are always there while there is a player.
    void SetButtonsVisible(bool visible);
    // Forgets what was held: the player stands.
    void ResetState();

    // --- for those who show them elsewhere ---

    const Ref<InteractableButton>& JumpButton() const { return _jumpButton; }
    const Ref<InteractableButton>& AimButton() const { return _aimButton; }
    void SetAimButton(const Ref<InteractableButton>& value) { _aimButton = value; }
    const Ref<InteractableButton>& ShootButton() const { return _shootButton; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnWeaponSelected(int slot);
    void OnGrenadeSelected(int slot);
    void OnAimButtonDown() { inputs.Aim = true; }
    void OnJumpDoubleTap() { inputs.Jump = true; }
    void OnDropButtonDown() { inputs.Drop = true; }
    // Makes a button active and, if the buttons are visible, shows it.
    void SwitchButton(InteractableButton& button, bool active) const;

    Ref<RectPlacement> _interactiveArea;
    Ref<CanvasGroup> _group;
    Ref<AimingArea> _aimingArea;
    Ref<FloatingJoystick> _joystick;
    Ref<ShootArea> _shootArea;
    Ref<InteractableButton> _shootButton;
    Ref<InteractableButton> _jumpButton;
    Ref<InteractableButton> _aimButton;
    Ref<InteractableButton> _crouchButton;
    Ref<InteractableButton> _actionButton;
    Ref<InteractableButton> _dropButton;
    Ref<InteractableButton> _pickupButton;
    Ref<ClingingButton> _crouchButtonClinger;
    Ref<DoubleTapArea> _jumpDoubleTapArea;
    Ref<TouchHandler> touchHandler;
    PlayerInputs inputs;
    bool buttonsVisible = true;
    // As it is drawn; a share of the screen's height.
    float fireAreaTop = 1;
};

}  // namespace game
