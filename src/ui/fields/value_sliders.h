#pragma once

#include "engine/widgets/input_field.h"
#include "engine/widgets/slider.h"
#include "ui/fields/field.h"

namespace game {

// A number that is set with a slider or typed, with two decimals. The value is 0 until it was set, while the
// slider shows its minimum.
class FloatSlider : public Field<float> {
public:
    const Ref<Slider>& GetSlider() const { return _slider; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(float value) override;
    virtual void OnSliderValueChanged(float value);

private:
    void OnTextEndEdit(const std::string& text);

    Ref<InputField> _numText;
    Ref<Slider> _slider;
};

// A whole number that is set with a slider or typed.
class IntSlider : public Field<int> {
public:
    const Ref<Slider>& GetSlider() const { return _slider; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(int value) override;

private:
    void OnSliderValueChanged(float value);
    void OnTextEndEdit(const std::string& text);

    Ref<InputField> _numText;
    Ref<Slider> _slider;
};

}  // namespace game
