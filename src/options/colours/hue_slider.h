#pragma once

#include "engine/widgets/image.h"
#include "options/colours/event_aware_slider.h"

namespace game::Solvanta {

// The hue in degrees, on an upright strip that shows them all.
class HueSlider : public Component {
public:
    // The colours of the strip: red to red in 360 steps of one degree.
    static std::vector<Colour> GenerateHsvSpectrum();

    Event<float> HueValueChanged;

    float Value() const { return slider->Value(); }
    // Moves the slider without telling anybody.
    void SetValue(float hue) { slider->SetValue(hue, false); }
    void SetSliderValueAndSendEvent(float hue) { slider->SetValue(hue, true); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void GenerateBackground();

    Ref<EventAwareSlider> slider;
    Ref<RawImage> hueSliderBackground;
};

}  // namespace game::Solvanta
