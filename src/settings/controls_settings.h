#pragma once

#include <memory>

#include "settings/controls_custom_settings.h"
#include "settings/crosshair_settings.h"

namespace game {

enum class JoystickType { Fixed = 0, Floating = 1, FreeTouch = 2 };
ENUM_NAMES(JoystickType, {"Fixed", JoystickType::Fixed}, {"Floating", JoystickType::Floating},
           {"FreeTouch", JoystickType::FreeTouch});

enum class ShootingMode { ButtonAndZone = 0, ButtonOnly = 1, ZoneOnly = 2 };
ENUM_NAMES(ShootingMode, {"ButtonAndZone", ShootingMode::ButtonAndZone},
           {"ButtonOnly", ShootingMode::ButtonOnly}, {"ZoneOnly", ShootingMode::ZoneOnly});

enum class ButtonMode { Toggle = 0, Hold = 1 };
ENUM_NAMES(ButtonMode, {"Toggle", ButtonMode::Toggle}, {"Hold", ButtonMode::Hold});

// Settings of the touch controls. The fields' names and order are those of the stored text.
struct ControlsSettings {
    // What the settings screen and the layout editor offer; sizes in canvas units.
    static constexpr float SensitivityMin = 0;
    static constexpr float SensitivityMax = 5;
    static constexpr float AccelerationMin = 0;
    static constexpr float AccelerationMax = 3;
    static constexpr float InteractableButtonMin = 100;
    static constexpr float InteractableButtonMax = 600;
    static constexpr float WeaponInfoViewMin = 320;
    static constexpr float WeaponInfoViewMax = 700;
    static constexpr float GrenadeInfoViewMin = 250;
    static constexpr float GrenadeInfoViewMax = 450;
    static constexpr float JoystickMin = 200;
    static constexpr float JoystickMax = 500;
    static constexpr float MinZoneValue = 0.2f;
    static constexpr float MaxZoneValue = 0.8f;
    static constexpr const char* SightDefaultColor = "#3b9110";

    float Sensitivity = 1;
    // While looking through a scope.
    float ScopeSensitivity = 1;
    float Acceleration = 1;
    bool JumpByDoubleTap = true;
    JoystickType JoysticType = JoystickType::FreeTouch;
    game::ShootingMode ShootingMode = game::ShootingMode::ButtonAndZone;
    game::CrosshairSettings CrosshairSettings;
    bool IsGrenadeSecondButtonEnabled = false;
    ButtonMode CrouchButtonMode = ButtonMode::Toggle;
    // None leaves every control where it was designed.
    std::shared_ptr<ControlsCustomSettings> CustomSettings;
    // The stored text always has a layout; this tells that there is none. ControlsSettingsManager minds it.
    bool CustomSettingsNull = true;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(Sensitivity));
        visit(FIELD(ScopeSensitivity));
        visit(FIELD(Acceleration));
        visit(FIELD(JumpByDoubleTap));
        visit(FIELD(JoysticType));
        visit(FIELD(ShootingMode));
        visit(FIELD(CrosshairSettings));
        visit(FIELD(IsGrenadeSecondButtonEnabled));
        visit(FIELD(CrouchButtonMode));
        visit(FIELD(CustomSettings));
        visit(FIELD(CustomSettingsNull));
    }
};

}  // namespace game
