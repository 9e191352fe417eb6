#include "ui/fields/value_sliders.h"

#include "engine/maths/maths.h"
#include "engine/text/number_text.h"
#include "ui/fields/radio_button_group.h"

namespace game {

REGISTER_CLASS(FloatSlider);
REGISTER_CLASS(IntSlider);
REGISTER_CLASS(BooleanButtonGroup);

namespace {

std::string FormatValue(float value) {
    return ToText(value, "0.00");
}

}  // namespace

void FloatSlider::OnCreate() {
    _numText->SetText(FormatValue(_slider->Minimum()));
    _numText->EditEnded.Add(this, &FloatSlider::OnTextEndEdit);
    _numText->SetSelectsAll(true);
    _slider->SetValue(_slider->Minimum());
    _slider->ValueChanged.Add(this, &FloatSlider::OnSliderValueChanged);
}

void FloatSlider::OnSliderValueChanged(float value) {
    _numText->SetText(FormatValue(value));
    Field::ApplyValue(value);
}

void FloatSlider::OnTextEndEdit(const std::string& text) {
    if (const std::optional<float> value = ParseFloat(text)) _slider->SetValue(*value);
    // What was typed may be no number, or beyond an end where the slider stands already.
    _numText->SetText(FormatValue(_slider->Value()));
}

void FloatSlider::ApplyValue(float value) {
    const float before = _slider->Value();
    _slider->SetValue(value);
    // The slider tells of changes only, and a stored value may lie beyond its ends.
    if (_slider->Value() == before) OnSliderValueChanged(before);
}

void FloatSlider::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_numText));
    visit(FIELD(_slider));
}

void IntSlider::OnCreate() {
    _numText->SetText("");
    _numText->EditEnded.Add(this, &IntSlider::OnTextEndEdit);
    _numText->SetSelectsAll(true);
    _slider->SetValue(_slider->Minimum());
    _slider->ValueChanged.Add(this, &IntSlider::OnSliderValueChanged);
}

void IntSlider::OnSliderValueChanged(float value) {
    const int whole = ToInt(value);
    _numText->SetText(std::to_string(whole));
    Field::ApplyValue(whole);
}

void IntSlider::OnTextEndEdit(const std::string& text) {
    if (const std::optional<int32_t> value = ParseInt(text)) _slider->SetValue(float(*value));
    _numText->SetText(std::to_string(ToInt(_slider->Value())));
}

void IntSlider::ApplyValue(int value) {
    if (Approximately(_slider->Value(), float(value))) {
        OnSliderValueChanged(float(value));
    } else {
        _slider->SetValue(float(value));
    }
}

void IntSlider::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_numText));
    visit(FIELD(_slider));
}

}  // namespace game
