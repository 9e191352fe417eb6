#pragma once

#include "hud/crosshair.h"
#include "options/color_fields.h"
#include "options/settings_editor_controller.h"

namespace game {

// Edits the colour of the crosshair, with a picker and as text.
class CrosshairColorEditor : public SettingsEditorController<CrosshairColorEditor, CrosshairSettings> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    CrosshairSettings CloneModel(const CrosshairSettings& settings) override { return settings; }
    void RefreshView() override;

private:
    void OnPickerColorChanged(Colour colour);
    // Takes the typed colour. What is no colour changes nothing.
    void OnHexEditEnded(const std::string& text);

    Ref<ColorFields::ColorPicker> _colorPicker;
    Ref<InputField> _hexField;
    Ref<Crosshair> _crosshair;
};

}  // namespace game
