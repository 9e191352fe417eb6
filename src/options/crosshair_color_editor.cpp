#include "options/crosshair_color_editor.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(CrosshairColorEditor);

// The default for a text that is no colour.
static Colour ParseHexCode(const std::string& text) {
    Colour colour;
    if (!Colour::TryParse(text, colour)) Colour::TryParse(CrosshairSettings::DefaultCrosshairColor, colour);
    return colour;
}

static std::string WithoutHash(std::string text) {
    std::erase(text, '#');
    return text;
}

void CrosshairColorEditor::OnOpen() {
    SettingsEditorController::OnOpen();
    _colorPicker->SetValue(ParseHexCode(_edited.HexCode));
    _colorPicker->ValueChangedHandler = {this, &CrosshairColorEditor::OnPickerColorChanged};
    _crosshair->SetSettings(_edited);
    _hexField->SetText(WithoutHash(_edited.HexCode));
    _hexField->EditEnded.Add(this, &CrosshairColorEditor::OnHexEditEnded);
}

void CrosshairColorEditor::OnClose() {
    _colorPicker->ValueChangedHandler = nullptr;
    _hexField->EditEnded.Remove(this, &CrosshairColorEditor::OnHexEditEnded);
}

void CrosshairColorEditor::OnPickerColorChanged(Colour colour) {
    const std::string hex = ColorValue::ToHex(colour);
    _edited.HexCode = "#" + hex;
    _crosshair->SetSettings(_edited);
    _hexField->SetText(hex);
    MarkDirty();
}

void CrosshairColorEditor::OnHexEditEnded(const std::string& text) {
    const std::string code = text.starts_with('#') ? text : "#" + text;
    Colour colour;
    if (!Colour::TryParse(code, colour)) return;
    // The picker reports it, which changes the edited colour.
    _colorPicker->SetValue(colour);
    _hexField->SetText(WithoutHash(code));
}

void CrosshairColorEditor::RefreshView() {
    _colorPicker->SetValue(ParseHexCode(_edited.HexCode));
    _hexField->SetText(_edited.HexCode);
}

void CrosshairColorEditor::VisitFields(FieldVisitor& visit) {
    SettingsEditorController::VisitFields(visit);
    visit(FIELD(_colorPicker));
    visit(FIELD(_hexField));
    visit(FIELD(_crosshair));
}

}  // namespace game
