#include "settings/controls_settings_manager.h"

#include "engine/widgets/graphic.h"

namespace game {

ControlsSettingsManager::ControlsSettingsManager(std::shared_ptr<ISettingsStore> store)
    : RecordManager("ControlSettings", std::move(store)) {
    if (Settings()->CustomSettingsNull) Settings()->CustomSettings = nullptr;
}

Routine ControlsSettingsManager::Save(std::shared_ptr<ControlsSettings> record) {
    SetSettings(record);
    record->CustomSettingsNull = record->CustomSettings == nullptr;
    OnSettingsChanged(record);
    co_yield Store();
    if (Settings()->CustomSettingsNull) Settings()->CustomSettings = nullptr;
}

void ControlsSettingsManager::ApplyElement(RectPlacement& control,
                                           const ControlsCustomSettings::Element& element) {
    if (element.IsEmpty()) return;
    control.GetObject().SetLocalPosition({element.PosX, element.PosY, 0});
    SetGraphicsAlpha(control.GetObject(), element.Alpha);
    const Vector2 size = control.Size();
    // One without a width has no shape to keep.
    if (size.x != 0) control.SetSize({element.SizeX, element.SizeX * size.y / size.x});
}

float ControlsSettingsManager::ClampZoneValue(float value) {
    return Clamp(value, ControlsSettings::MinZoneValue, ControlsSettings::MaxZoneValue);
}

}  // namespace game
