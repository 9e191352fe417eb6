/*
 * Turns typed hex digits into a colour and a colour into hex digits. While the field is edited, a
 * text of 3, 4, 6 or 8 digits raises ColorSelected at once, and SelectColor leaves the text alone.
 * The end of editing writes currentText into the field and raises the event again.
 */
#include "options/colours/hex_input.h"

#include "options/colours/color_picker.h"

namespace game {

REGISTER_CLASS(HexInput);

static char32_t ValidateInputChar(const std::string& text, int place, char32_t typed) {
    const bool isHexDigit =
        (typed >= '0' && typed <= '9') || (typed >= 'A' && typed <= 'F') || (typed >= 'a' && typed <= 'f');
    return isHexDigit ? typed : 0;
}

void HexInput::OnCreate() {
    input->InputSelected.Add(this, &HexInput::RememberText);
    input->EditEnded.Add(this, &HexInput::OnInputEndEdit);
    input->ValueChanged.Add(this, &HexInput::OnInputValueChanged);
    input->AddValidator(&ValidateInputChar);
    // Eight digits leave room for the alpha pair, six do not.
    input->SetCharacterLimit(colorPicker->IsAlphaBeingUsed() ? 8 : 6);
}

std::string HexInput::AlphaSuffix(std::string suffix) const {
    return colorPicker->IsAlphaBeingUsed() ? suffix : "";
}

void HexInput::SelectColor(const Colour& colour) {
    if (input->IsEditing()) return;
    currentText = ColorValue::ToHex(colour);
    input->SetText(currentText);
}

void HexInput::RememberText() {
    textOnSelect = input->GetText();
}

void HexInput::OnInputValueChanged(const std::string& text) {
    // Text set by SelectColor must not come back as the player's choice.
    if (!input->IsEditing()) return;
    switch (text.size()) {
        case 3:
        case 4:
            // Each digit is doubled: 1aF becomes 11aaFF, and with alpha in use 11aaFFFF. A fourth
            // digit is not read.
            currentText = {text[0], text[0], text[1], text[1], text[2], text[2]};
            if (text.size() == 3) currentText += AlphaSuffix("FF");
            break;
        case 6:
            currentText = text + AlphaSuffix("FF");
            break;
        case 8:
            currentText = text;
            break;
        default:
            // Any other length, such as 5, falls back to the text from the moment of selection,
            // without an event until the editing ends.
            currentText = textOnSelect;
            return;
    }
    ColorSelected(ColorValue::FromHex(currentText));
}

// After Escape the field has its old text again, and has told so.
void HexInput::OnInputEndEdit(const std::string& text) {
    input->SetText(currentText);
    if (!currentText.empty()) ColorSelected(ColorValue::FromHex(currentText));
}

void HexInput::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(colorPicker));
    visit(FIELD(input));
}

}  // namespace game
