#pragma once

#include "hud/crosshair.h"
#include "options/settings_editor_controller.h"
#include "ui/fields/radio_button_group.h"
#include "ui/fields/value_sliders.h"

namespace game {

// Edits the shape of the crosshair.
class CrosshairTypeEditor : public SettingsEditorController<CrosshairTypeEditor, CrosshairSettings> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    void MarkDirty() override;
    CrosshairSettings CloneModel(const CrosshairSettings& settings) override { return settings; }
    void RefreshView() override;

private:
    void OnLineToggled(bool enabled);
    // Shows the crosshair, and the lines of the screen that count for it.
    void ShowEdited();
    template <class F>
    void EachSlider(F visit) const;

    Ref<FloatSlider> _pointSizeField;
    Ref<Toggle> _lineToggle;
    Ref<FloatSlider> _lineThicknessField;
    Ref<FloatSlider> _lineLengthField;
    Ref<FloatSlider> _lineOffsetField;
    Ref<BooleanButtonGroup> _dynamicField;
    Ref<Crosshair> _crosshair;
};

}  // namespace game
