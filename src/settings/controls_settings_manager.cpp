#include "settings/controls_settings_manager.h"

#include "engine/graphics/screen.h"
#include "engine/widgets/graphic.h"

namespace game {

namespace {

// Brings back what was put on a wider display and lies beyond the edge of this one.
void KeepOnScreen(const RectPlacement& control) {
    const Vector3 position = control.GetObject().Position();
    const Vector2 screen = Screen::Size();
    if (position.x >= 0 && position.x <= screen.x && position.y >= 0 && position.y <= screen.y) return;
    const auto corners = control.WorldCorners();
    const auto way = [](float low, float high, float end) {
        return low < 0 ? -low : high > end ? end - high : 0;
    };
    control.GetObject().SetPosition({position.x + way(corners[0].x, corners[2].x, screen.x),
                                     position.y + way(corners[0].y, corners[2].y, screen.y), position.z});
}

}  // namespace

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
    ApplyShape(control, element);
    SetGraphicsAlpha(control.GetObject(), element.Alpha);
}

void ControlsSettingsManager::ApplyShape(RectPlacement& control,
                                         const ControlsCustomSettings::Element& element) {
    control.GetObject().SetLocalPosition({element.PosX, element.PosY, 0});
    const Vector2 size = control.Size();
    // One without a width has no shape to keep.
    if (size.x != 0) control.SetSize({element.SizeX, element.SizeX * size.y / size.x});
    KeepOnScreen(control);
}

float ControlsSettingsManager::ClampZoneValue(float value) {
    return Clamp(value, ControlsSettings::MinZoneValue, ControlsSettings::MaxZoneValue);
}

}  // namespace game
