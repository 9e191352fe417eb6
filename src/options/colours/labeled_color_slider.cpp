/*
 * Keeps a slider from 0 to 1 and a typed whole number in step. Dragging rewrites the number and
 * raises ColorValueChanged; typing moves the slider and raises it too. The value at the moment of
 * selection is kept, because the number shown is only a rounded form of it.
 */
#include "options/colours/labeled_color_slider.h"

#include <algorithm>

#include "engine/text/number_text.h"

namespace game::Solvanta {

REGISTER_CLASS(LabeledColorSlider);

static char32_t ValidateInputChar(const std::string& text, int place, char32_t typed) {
    return typed >= '0' && typed <= '9' ? typed : 0;
}

// Rounded down, but not because 113 / 360 * 360 is a little less than 113.
static std::string NumberText(float value, int maximum) {
    return std::to_string(int(value * float(maximum) + 0.001f));
}

void LabeledColorSlider::OnCreate() {
    slider->ValueChanged.Add(this, &LabeledColorSlider::UpdateInputText);
    slider->ValueChanged.Add(this, &LabeledColorSlider::OnSliderValueChanged);
    // The strip asks this slider for its type when it is drawn, and gets the slider only from
    // here.
    bgController->Init(this);
    input->InputSelected.Add(this, &LabeledColorSlider::OnInputSelected);
    input->AddValidator(&ValidateInputChar);
    input->ValueChanged.Add(this, &LabeledColorSlider::OnInputValueChanged);
    input->EditEnded.Add(this, &LabeledColorSlider::OnInputEndEdit);
}

void LabeledColorSlider::SetValue(float value) {
    slider->SetValue(value, false);
    UpdateInputText(value);
}

void LabeledColorSlider::ToggleSliderMode() {
    // Comes first, since CurrentType, and with it the letter, depends on it.
    secondaryMode = !secondaryMode;
    bgController->ToggleSliderMode();
    label->SetText(ToText(CurrentType()).substr(0, 1));
}

void LabeledColorSlider::UpdateInputText(float value) {
    input->SetText(NumberText(value, MaxValue()));
}

void LabeledColorSlider::OnInputValueChanged(const std::string& text) {
    // Skips numbers written by UpdateInputText outside editing: read back, they would round the
    // slider's value.
    if (!input->IsEditing()) return;
    // Only digits get in, so what can't be read is too long.
    const int number = text.empty() ? 0 : ParseInt(text).value_or(MaxValue());
    // A typed 300 counts as 255 and so gives 1; a hue of 90 gives 0.25.
    slider->SetValue(float(std::min(number, MaxValue())) / float(MaxValue()), true);
    input->MoveCaretToEnd();
    ColorValueChanged(slider->Value());
}

void LabeledColorSlider::OnInputEndEdit(const std::string& text) {
    if (text.empty()) input->SetText("0");
    // Escape has put the old number back, which is less exact than the old value.
    if (text == NumberText(valueOnSelect, MaxValue())) RestoreValue();
}

// A value of 0.5 shows as 127, which reads back as about 0.498; this returns to 0.5. SetValue is
// silent, so the event is raised here by hand.
void LabeledColorSlider::RestoreValue() {
    if (Approximately(valueOnSelect, slider->Value())) return;
    SetValue(valueOnSelect);
    ColorValueChanged(slider->Value());
}

void LabeledColorSlider::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(slider));
    visit(FIELD(input));
    visit(FIELD(label));
    visit(FIELD(bgController));
    visit(FIELD(sliderType));
    visit(FIELD(secondarySliderType));
}

}  // namespace game::Solvanta
