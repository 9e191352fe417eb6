#pragma once

#include "engine/base/event.h"
#include "settings/controls_settings.h"
#include "settings/record_manager.h"

namespace game {

class RectPlacement;

// Keeps the settings of the touch controls, and places controls by them.
class ControlsSettingsManager : public RecordManager<ControlsSettingsManager, ControlsSettings> {
public:
    explicit ControlsSettingsManager(std::shared_ptr<ISettingsStore> store);

    // Raised with the new record, which is current already but not stored yet.
    Event<const std::shared_ptr<ControlsSettings>&> SettingsChanged;

    // Makes the record itself the current one. Ends when it is stored.
    Routine Save(std::shared_ptr<ControlsSettings> record);

    // Moves, sizes and fades a control; an empty element leaves it as designed. The control stays on the
    // screen whatever display it was arranged on.
    static void ApplyElement(RectPlacement& control, const ControlsCustomSettings::Element& element);
    // Moves and sizes a control without a change of its colours, by an element that isn't empty.
    static void ApplyShape(RectPlacement& control, const ControlsCustomSettings::Element& element);
    // Clamps a value into what a fire zone may be.
    static float ClampZoneValue(float value);

protected:
    virtual void OnSettingsChanged(const std::shared_ptr<ControlsSettings>& record) {
        Announce(SettingsChanged, record);
    }
};

}  // namespace game
