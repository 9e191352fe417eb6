#pragma once

#include "options/controls_fields.h"
#include "options/crosshair_color_editor.h"
#include "options/crosshair_fields.h"
#include "options/crosshair_type_editor.h"
#include "options/layout/controls_customization_controller.h"
#include "options/settings_tab_controller.h"
#include "ui/fields/value_sliders.h"

namespace game {

// The controls settings (sensitivity, buttons, crosshair): how the player looks, moves and shoots.
class ControlsSettingsController : public SettingsTabController<ControlsSettingsController> {
public:
    const Ref<ControlsCustomizationController>& CustomizationController() const {
        return _customizationController;
    }

    void Init() override;
    void ResetDefaults() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    Routine ApplyInternal() override;
    bool IsStored() const override;

private:
    // Calls back with each field and the member of the record that it shows.
    template <class F>
    void EachField(F visit) const;
    void OpenCrosshairTypeEditor() { _crosshairTypeEditor->Open(_crosshairSettings); }
    void OpenCrosshairColorEditor() { _crosshairColorEditor->Open(_crosshairSettings); }
    void ShowCrosshair(const CrosshairSettings& settings);
    void OnCrosshairEdited(const CrosshairSettings& settings);
    // Opens the layout editor, and saves first: that starts from what is current.
    void OnCustomizationClicked();
    void OpenCustomization() { _customizationController->Open(); }

    Ref<FloatSlider> _sensitivitySlider;
    Ref<FloatSlider> _scopeSensitiviySlider;
    Ref<FloatSlider> _accelerationSlider;
    Ref<BooleanButtonGroup> _jumpTypeField;
    Ref<JoysticTypeField> _joysticTypeField;
    Ref<ShootingModeField> _shootingModeField;
    Ref<CrosshairColorField> _crosshairColorField;
    Ref<CrosshairTypeField> _crosshairTypeField;
    Ref<Toggle> _grenadeSecondsButtonToggle;
    Ref<CrosshairTypeEditor> _crosshairTypeEditor;
    Ref<CrosshairColorEditor> _crosshairColorEditor;
    Ref<ButtonModeField> _crouchButtonModeField;
    Ref<Button> _customizationButton;
    Ref<ControlsCustomizationController> _customizationController;

    // The crosshair that is shown; the record's own until one was edited.
    CrosshairSettings _crosshairSettings;
};

}  // namespace game
