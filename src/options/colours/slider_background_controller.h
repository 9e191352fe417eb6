#pragma once

#include "engine/widgets/image.h"

namespace game::Solvanta {

class ColorPicker;
class LabeledColorSlider;

// The strip behind a slider: what each of its values would make of the picker's colour.
class SliderBackgroundController : public Component {
public:
    void Init(const Ref<LabeledColorSlider>& slider) { colorSlider = slider; }
    // Draws the strip for the slider's other type, one frame late, so that all sliders have changed by then.
    void ToggleSliderMode();
    void GenerateBackground();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Routine GenerateBackgroundNextFrame();
    void OnColorUpdated(Colour colour) { GenerateBackground(); }
    std::vector<Colour> GenerateGradient() const;
    // The colour at a place of the strip, 0 to 255 from the left.
    Colour GetGradientColor(int index) const;

    Ref<ColorPicker> colorPicker;
    Ref<RawImage> sliderBackground;
    Ref<LabeledColorSlider> colorSlider;
};

}  // namespace game::Solvanta
