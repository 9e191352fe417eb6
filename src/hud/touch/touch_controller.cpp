/*
 * Gathers what the touch controls say into one PlayerInputs per frame, and lays the controls out
 * by the settings. Initialize hands the zones to a TouchHandler and listens to their events. In
 * HandleTouches those events write single presses into inputs, after which the held states are
 * read from the zones. A zone's active flag says whether it counts, while buttonsVisible
 * separately decides whether a button is drawn.
 */
#include "hud/touch/touch_controller.h"

#include <algorithm>

#include "engine/widgets/canvas.h"
#include "engine/widgets/rect_placement.h"
#include "hud/touch/aiming_area.h"
#include "hud/touch/clinging_button.h"
#include "hud/touch/double_tap_area.h"
#include "hud/touch/floating_joystick.h"
#include "hud/touch/interactable_button.h"
#include "hud/touch/item_select_area.h"
#include "hud/touch/shoot_area.h"
#include "hud/touch/touch_handler.h"
#include "settings/controls_settings_manager.h"

namespace game {

REGISTER_CLASS(TouchController);

// The least height of the fire area as a share of the screen's: room for a thumb, wherever the player has put
// the lower border.
static constexpr float smallestFireArea = 144.0f / 1080;

void TouchController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_interactiveArea));
    visit(FIELD(_group));
    visit(FIELD(_aimingArea));
    visit(FIELD(WeaponSelectArea));
    visit(FIELD(GrenadeSelectArea));
    visit(FIELD(_joystick));
    visit(FIELD(_shootArea));
    visit(FIELD(_shootButton));
    visit(FIELD(_jumpButton));
    visit(FIELD(_aimButton));
    visit(FIELD(_crouchButton));
    visit(FIELD(_actionButton));
    visit(FIELD(_dropButton));
    visit(FIELD(_pickupButton));
    visit(FIELD(_crouchButtonClinger));
    visit(FIELD(_jumpDoubleTapArea));
}

void TouchController::OnCreate() {
    Initialize();
}

void TouchController::Initialize() {
    // The handler doubles as the mark of a finished setup; a second pass would add another handler
    // and the listeners twice.
    if (touchHandler) return;
    // Kept before ApplyCustomization moves the anchors, so that each new layout starts from the
    // designed top and not from the last result.
    fireAreaTop = _shootArea->interactiveZone->AnchorMaximum().y;
    touchHandler = GetObject().Add<TouchHandler>();
    touchHandler->interactiveArea = _interactiveArea;
    touchHandler->interactableZoneList = {
        _aimingArea,   WeaponSelectArea, GrenadeSelectArea, _joystick,     _shootArea,
        _shootButton,  _jumpButton,      _aimButton,        _crouchButton, _dropButton,
        _actionButton, _pickupButton,    _jumpDoubleTapArea};
    // The area and the list are filled in before this call.
    touchHandler->Initialize();
    WeaponSelectArea->onItemSelected.Add(this, &TouchController::OnWeaponSelected);
    GrenadeSelectArea->onItemSelected.Add(this, &TouchController::OnGrenadeSelected);
    _aimButton->OnButtonDownEvent.Add(this, &TouchController::OnAimButtonDown);
    _jumpDoubleTapArea->onSecondTapEvent.Add(this, &TouchController::OnJumpDoubleTap);
    _dropButton->OnButtonDownEvent.Add(this, &TouchController::OnDropButtonDown);
}

void TouchController::OnWeaponSelected(int slot) {
    // In the weapon area slot 0 means reloading, in the grenade area it means nothing.
    if (slot == 0) {
        inputs.Reload = true;
    } else {
        inputs.Slot = slot;
    }
}

void TouchController::OnGrenadeSelected(int slot) {
    if (slot != 0) inputs.Slot = slot;
}

void TouchController::HandleTouches() {
    // Must come before Handle, whose listeners set Reload, Slot, Aim, Drop and Jump; clearing
    // later would lose those presses.
    inputs = {};
    // What is pressed once tells it in here.
    touchHandler->Handle();
    inputs.Horizontal = _joystick->JoystickAxis().x;
    inputs.Vertical = _joystick->JoystickAxis().y;
    // Two steps of the smoothing in each frame; the feel of the area is made for that.
    inputs.AimDelta.x = _aimingArea->AimingAxis().y;
    inputs.AimDelta.y = _aimingArea->AimingAxis().x;
    // A zone that is switched off while held keeps its pressed state, so the active flag has to be
    // asked too, or the player would go on firing.
    inputs.Fire = (_shootArea->IsActive() && _shootArea->IsShooting()) ||
                  (_shootButton->IsActive() && _shootButton->IsButton());
    // With the button off, Jump keeps what a double tap has set during Handle.
    if (_jumpButton->IsActive()) inputs.Jump = _jumpButton->IsButton();
    if (_actionButton->IsActive()) inputs.Action = _actionButton->IsButton();
    if (_pickupButton->IsActive()) inputs.Pickup = _pickupButton->IsButton();
    inputs.Crouch = _crouchButtonClinger->IsCrouching();
}

// Leaves inputs as they are, so GetPlayerInputs still gives those of the last HandleTouches.
void TouchController::ReleaseLifted() {
    touchHandler->ReleaseLifted();
}

void TouchController::SwitchButton(InteractableButton& button, bool active) const {
    button.SetIsActive(active);
    // The active flag is set even while buttons are invisible; SetButtonsVisible goes by it when
    // it shows them again.
    button.GetObject().SetActive(active && buttonsVisible);
}

void TouchController::SetControlsSettings(const ControlsSettings& settings) {
    _aimingArea->Acceleration = settings.Acceleration;
    SwitchButton(*_jumpButton, !settings.JumpByDoubleTap);
    _jumpDoubleTapArea->SetIsActive(settings.JumpByDoubleTap);
    // ZoneOnly leaves just the area, ButtonOnly just the button, and any other mode has both.
    SwitchButton(*_shootButton, settings.ShootingMode != ShootingMode::ZoneOnly);
    _shootArea->SetIsActive(settings.ShootingMode != ShootingMode::ButtonOnly);
    _shootArea->GetObject().SetActive(_shootArea->IsActive());
    // Comes after the switching above, because ApplyCustomization asks whether the fire area is
    // active and leaves hidden buttons where they are.
    if (settings.CustomSettings) ApplyCustomization(*settings.CustomSettings);
    // Comes after the circle has been placed, so that the next finger makes the stick measure its
    // rectangles in the new layout.
    _joystick->SetJoystickType(settings.JoysticType);
    _crouchButtonClinger->SetMode(settings.CrouchButtonMode);
}

void TouchController::ApplyCustomization(const ControlsCustomSettings& custom) {
    ControlsSettingsManager::ApplyElement(*_joystick->joystickCurcleRect, custom.Joystick);
    // The movement area reaches up to where the fire zone begins.
    RectPlacement& moveArea = *_joystick->touchTriggerArea;
    const bool hasFireZone = _shootArea->IsActive();
    // Without a fire zone the movement area reaches the top of its parent, anchor 1.
    const float border = hasFireZone ? ControlsSettingsManager::ClampZoneValue(custom.FireZone) : 1;
    moveArea.SetAnchorMaximum({moveArea.AnchorMaximum().x, border});
    if (hasFireZone) {
        RectPlacement& fireArea = *_shootArea->interactiveZone;
        // With a designed top of 0.6, a border of 0.3 keeps 0.6, as 0.3 + 0.133 is less. A border
        // of 0.55 raises the top to about 0.683.
        const float top = std::max(fireAreaTop, border + smallestFireArea);
        // Just the vertical anchors change; left and right stay as designed.
        fireArea.SetAnchors({fireArea.AnchorMinimum().x, border}, {fireArea.AnchorMaximum().x, top});
    }
    // Buttons are matched by the name of their object, so renaming one cuts it off from its saved
    // place. A button without an entry is not moved.
    for (const Ref<InteractableButton>& button : GetObject().FindAllInChildren<InteractableButton>()) {
        const auto found = std::find_if(custom.Buttons.begin(), custom.Buttons.end(), [&](const auto& each) {
            return each.Name == button->GetObject().Name();
        });
        if (found != custom.Buttons.end())
            ControlsSettingsManager::ApplyElement(*button->interactiveZone, found->Element);
    }
}

void TouchController::SetShown(bool shown) {
    // Works on the whole group by opacity and pointer blocking; the zones keep their active flags
    // and the objects stay as they are.
    _group->SetAlpha(shown ? 1 : 0);
    _group->SetBlocksPointer(shown);
}

void TouchController::SetButtonsVisible(bool visible) {
    if (visible == buttonsVisible) return;
    buttonsVisible = visible;
    for (const Ref<InteractableButton>& button : {_shootButton, _aimButton, _jumpButton}) {
        // A button that the settings have switched off must not reappear here. The crouch button
        // below has no such condition.
        if (button->IsActive()) button->GetObject().SetActive(visible);
    }
    _crouchButton->GetObject().SetActive(visible);
}

void TouchController::ResetState() {
    _crouchButtonClinger->ResetState();
}

}  // namespace game
