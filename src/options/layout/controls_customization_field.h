#pragma once

#include "engine/widgets/rect_placement.h"
#include "engine/widgets/slider.h"
#include "ui/fields/field.h"

namespace game {

// A slider that floats beside what it changes, as long as it is bound to something.
class ControlsCustomizationField : public Field<float> {
public:
    // Shows the slider there. ArgumentNullException for none.
    void BindTo(const Ref<RectPlacement>& rectTransform);
    void Unbind();
    // Called after the target has moved or grown. Where there is no room on its side, the slider goes to the
    // other one.
    void UpdatePosition();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(float value) override { _slider->SetValue(value); }

private:
    void OnSliderValueChanged(float value) { Field::ApplyValue(value); }

    Ref<Slider> _slider;
    bool _isAbove = false;
    // The way between the two, in canvas units.
    float _offset = 0;
    Ref<RectPlacement> _target;
};

}  // namespace game
