/*
 * Declares three radio groups, one per enum type, that differ only in their labels.
 */
#pragma once

#include "settings/controls_settings.h"
#include "ui/fields/radio_button_group.h"

namespace game {

class JoysticTypeField : public RadioButtonGroup<JoystickType> {
protected:
    // Sets the labels only; the choices come from SetModels.
    void InitFormatter() override;
};

class ShootingModeField : public RadioButtonGroup<ShootingMode> {
protected:
    void InitFormatter() override;
};

class ButtonModeField : public RadioButtonGroup<ButtonMode> {
protected:
    void InitFormatter() override;
};

}  // namespace game
