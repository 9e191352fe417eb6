/*
 * Connects the controls tab with the stored ControlsSettings. Init fills in the choices and hooks
 * up the editors once; each OnOpen loads the stored values into the fields, and OnClose takes the
 * change handlers off again. ApplyInternal gathers the fields into the record and saves it. The
 * crosshair is held apart in _crosshairSettings, which either editor replaces as a whole and two
 * fields show.
 */
#include "options/controls_settings_controller.h"

#include "core/texts/localized_texts.h"
#include "settings/controls_settings_manager.h"

namespace game {

REGISTER_CLASS(ControlsSettingsController);

void ControlsSettingsController::Init() {
    // A second run would add the handlers below twice.
    if (IsInitialized()) return;
    SettingsTabController::Init();
    // The model is a bool: true stands for the double tap, false for the button.
    _jumpTypeField->SetFormatter([](bool byDoubleTap) {
        return byDoubleTap ? LocalizedTexts::Common::DoubleTap() : LocalizedTexts::Common::Button();
    });
    _jumpTypeField->SetModels({true, false});
    _joysticTypeField->SetModels({JoystickType::FreeTouch, JoystickType::Fixed, JoystickType::Floating});
    _shootingModeField->SetModels(
        {ShootingMode::ButtonOnly, ShootingMode::ZoneOnly, ShootingMode::ButtonAndZone});
    _crouchButtonModeField->SetModels({ButtonMode::Toggle, ButtonMode::Hold});

    _crosshairTypeField->EditHandler = {this, &ControlsSettingsController::OpenCrosshairTypeEditor};
    _crosshairColorField->EditHandler = {this, &ControlsSettingsController::OpenCrosshairColorEditor};
    _crosshairTypeEditor->Init();
    _crosshairTypeEditor->ValueChangedHandler.Add(this, &ControlsSettingsController::OnCrosshairEdited);
    _crosshairColorEditor->Init();
    _crosshairColorEditor->ValueChangedHandler.Add(this, &ControlsSettingsController::OnCrosshairEdited);

    _customizationController->Init();
    _customizationButton->Clicked.Add(this, &ControlsSettingsController::OnCustomizationClicked);
}

void ControlsSettingsController::OnCustomizationClicked() {
    // Apply gets the opening as a callback, so it isn't called directly here.
    Apply({this, &ControlsSettingsController::OpenCustomization});
}

void ControlsSettingsController::ShowCrosshair(const CrosshairSettings& settings) {
    _crosshairSettings = settings;
    _crosshairTypeField->SetSettings(settings);
    _crosshairColorField->SetSettings(settings);
}

void ControlsSettingsController::OnCrosshairEdited(const CrosshairSettings& settings) {
    // ShowCrosshair alone doesn't mark the tab as changed, because OnOpen uses it too, where
    // nothing was edited.
    ShowCrosshair(settings);
    MarkDirty();
}

// Pairs each field with the member it edits. A pair added here is loaded, saved, reset and
// released with no further code in those methods. The crosshair and the grenade toggle are not
// among the pairs and are handled separately.
template <class F>
void ControlsSettingsController::EachField(F visit) const {
    visit(*_sensitivitySlider, &ControlsSettings::Sensitivity);
    visit(*_scopeSensitiviySlider, &ControlsSettings::ScopeSensitivity);
    visit(*_accelerationSlider, &ControlsSettings::Acceleration);
    visit(*_jumpTypeField, &ControlsSettings::JumpByDoubleTap);
    visit(*_joysticTypeField, &ControlsSettings::JoysticType);
    visit(*_shootingModeField, &ControlsSettings::ShootingMode);
    visit(*_crouchButtonModeField, &ControlsSettings::CrouchButtonMode);
}

void ControlsSettingsController::OnOpen() {
    SettingsTabController::OnOpen();
    // Sliders take their ranges once their objects are there.
    using Range = ControlsSettings;
    // The ranges are set before the values are shown below; both sensitivities share one.
    _sensitivitySlider->GetSlider()->SetRange(Range::SensitivityMin, Range::SensitivityMax);
    _scopeSensitiviySlider->GetSlider()->SetRange(Range::SensitivityMin, Range::SensitivityMax);
    _accelerationSlider->GetSlider()->SetRange(Range::AccelerationMin, Range::AccelerationMax);

    const ControlsSettings& stored = *ControlsSettingsManager::Instance()->Settings();
    // A freshly made record holds the defaults, which ShowStored gets next to the stored values.
    const ControlsSettings standard;
    EachField([&](auto& field, auto member) { ShowStored(field, stored.*member, standard.*member); });
    ShowCrosshair(stored.CrosshairSettings);
    _grenadeSecondsButtonToggle->SetIsOn(stored.IsGrenadeSecondButtonEnabled);
    // Added after SetIsOn, so that loading the stored state doesn't reach OnFieldChanged.
    _grenadeSecondsButtonToggle->ValueChanged.Add(this, &ControlsSettingsController::OnFieldChanged);
}

void ControlsSettingsController::OnClose() {
    EachField([](auto& field, auto) { field.ValueChangedHandler = nullptr; });
    // OnOpen adds the listener each time, so without this a second opening would leave it there
    // twice.
    _grenadeSecondsButtonToggle->ValueChanged.Clear();
}

Routine ControlsSettingsController::ApplyInternal() {
    const std::shared_ptr<ControlsSettings> record = ControlsSettingsManager::Instance()->Settings();
    // Members without a field in this tab keep what the record had.
    EachField([&](auto& field, auto member) { (*record).*member = field.GetValue(); });
    record->CrosshairSettings = _crosshairSettings;
    record->IsGrenadeSecondButtonEnabled = _grenadeSecondsButtonToggle->IsOn();
    return ControlsSettingsManager::Instance()->Save(record);
}

bool ControlsSettingsController::IsStored() const {
    return ControlsSettingsManager::Instance()->IsStored();
}

void ControlsSettingsController::ResetDefaults() {
    const ControlsSettings standard;
    // Only what the tab shows changes here; the record is written in ApplyInternal.
    EachField([&](auto& field, auto member) { field.SetValue(standard.*member); });
    ShowCrosshair(standard.CrosshairSettings);
    _grenadeSecondsButtonToggle->SetIsOn(standard.IsGrenadeSecondButtonEnabled);
}

void ControlsSettingsController::VisitFields(FieldVisitor& visit) {
    SettingsTabController::VisitFields(visit);
    visit(FIELD(_sensitivitySlider));
    visit(FIELD(_scopeSensitiviySlider));
    visit(FIELD(_accelerationSlider));
    visit(FIELD(_jumpTypeField));
    visit(FIELD(_joysticTypeField));
    visit(FIELD(_shootingModeField));
    visit(FIELD(_crosshairColorField));
    visit(FIELD(_crosshairTypeField));
    visit(FIELD(_grenadeSecondsButtonToggle));
    visit(FIELD(_crosshairTypeEditor));
    visit(FIELD(_crosshairColorEditor));
    visit(FIELD(_crouchButtonModeField));
    visit(FIELD(_customizationButton));
    visit(FIELD(_customizationController));
}

}  // namespace game
