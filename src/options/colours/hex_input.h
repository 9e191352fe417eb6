#pragma once

#include "options/colours/ui_input_field.h"
#include "settings/color_value.h"

namespace game {

namespace Solvanta {
class ColorPicker;
}

// A picker's colour as text. Each complete form counts while it is typed: RGB, RRGGBB, RRGGBBAA, and RGBA,
// whose last digit is ignored.
class HexInput : public Component {
public:
    // Raised with what the player enters.
    Event<Colour> ColorSelected;
    // Shows a colour. Changes nothing while the player is typing.
    void SelectColor(const Colour& colour);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::string AlphaSuffix(std::string suffix) const;
    void RememberText();
    void OnInputValueChanged(const std::string& text);
    void OnInputEndEdit(const std::string& text);

    Ref<Solvanta::ColorPicker> colorPicker;
    Ref<UiInputField> input;
    std::string textOnSelect;
    // The last complete code; the field may hold less.
    std::string currentText;
};

}  // namespace game
