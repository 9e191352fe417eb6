/*
 * Gives three radio groups the text for each choice: a formatter turns an enum value into its
 * label, localized for joystick and shooting, a literal for the button mode. Which choices appear,
 * and in which order, is not settled here but by SetModels in ControlsSettingsController. A value
 * that has no label throws.
 */
#include "options/controls_fields.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(JoysticTypeField);
REGISTER_CLASS(ShootingModeField);
REGISTER_CLASS(ButtonModeField);

using Texts = LocalizedTexts::ControlSettings;

void JoysticTypeField::InitFormatter() {
    SetFormatter([](JoystickType type) {
        switch (type) {
            case JoystickType::Fixed:
                return Texts::JoystickTypeFixed();
            case JoystickType::Floating:
                return Texts::JoystickTypeFloating();
            case JoystickType::FreeTouch:
                return Texts::JoystickTypeFreeTouch();
        }
        // The switch has no default, so only a number without a case above gets this far, and it
        // is passed on as text.
        throw ArgumentOutOfRangeException("type", std::to_string(int(type)));
    });
}

void ShootingModeField::InitFormatter() {
    SetFormatter([](ShootingMode mode) {
        switch (mode) {
            case ShootingMode::ButtonAndZone:
                return Texts::ShootingModeButtonAndZone();
            case ShootingMode::ButtonOnly:
                return Texts::ShootingModeButton();
            case ShootingMode::ZoneOnly:
                return Texts::ShootingModeZone();
        }
        throw ArgumentOutOfRangeException("mode", std::to_string(int(mode)));
    });
}

void ButtonModeField::InitFormatter() {
    SetFormatter([](ButtonMode type) {
        switch (type) {
            case ButtonMode::Toggle:
                return "Toggle";
            case ButtonMode::Hold:
                return "Hold";
        }
        throw ArgumentOutOfRangeException("type", std::to_string(int(type)));
    });
}

}  // namespace game
