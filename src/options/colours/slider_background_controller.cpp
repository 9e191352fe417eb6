/*
 * Draws the strip behind a slider as a texture one pixel high. Each ColorUpdated of the picker
 * redraws it at once, a change of the slider's type one frame later. The slider's current type
 * decides between the hue spectrum and a gradient that runs from 0 to 1 in one part of a colour.
 */
#include "options/colours/slider_background_controller.h"

#include <algorithm>

#include "options/colours/color_picker.h"

namespace game::Solvanta {

REGISTER_CLASS(SliderBackgroundController);

void SliderBackgroundController::OnCreate() {
    colorPicker->ColorUpdated.Add(this, &SliderBackgroundController::OnColorUpdated);
}

void SliderBackgroundController::ToggleSliderMode() {
    StartRoutine(GenerateBackgroundNextFrame());
}

Routine SliderBackgroundController::GenerateBackgroundNextFrame() {
    // Waits for the next frame; the slider's type is read only after that.
    co_yield nullptr;
    GenerateBackground();
}

void SliderBackgroundController::GenerateBackground() {
    // A hue strip is 360 pixels long and doesn't depend on the picker's colour; the others have
    // 256.
    const bool isHue = colorSlider->CurrentType() == SliderType::Hue;
    const std::vector<Colour> colours = isHue ? HueSlider::GenerateHsvSpectrum() : GenerateGradient();
    const Ref<Texture> strip = Texture::Make(int(colours.size()), 1);
    strip->SetPixels(0, 0, strip->Width(), 1, colours);
    strip->Upload();
    sliderBackground->SetTexture(strip);
}

std::vector<Colour> SliderBackgroundController::GenerateGradient() const {
    std::vector<Colour> colours(256);
    for (int i = 0; i < int(colours.size()); ++i) colours[size_t(i)] = GetGradientColor(i);
    return colours;
}

Colour SliderBackgroundController::GetGradientColor(int index) const {
    // Index 0 gives 0, 51 gives 0.2 and 255 gives 1.
    const float share = float(index) / 255;
    const Colour colour = colorPicker->SelectedColor();
    // Of a nearly black colour, the saturations would all look alike.
    constexpr float darkest = 0.3f;
    switch (colorSlider->CurrentType()) {
        case SliderType::Red:
            return {share, colour.g, colour.b, 1};
        case SliderType::Green:
            return {colour.r, share, colour.b, 1};
        case SliderType::Blue:
            return {colour.r, colour.g, share, 1};
        case SliderType::Alpha:
            // White that grows opaque: the picker's own colour plays no part.
            return {1, 1, 1, share};
        case SliderType::Sat:
            // A value of 0.1 is drawn as 0.3, one of 0.8 as it is.
            return ColorHsvExtensions::ToColor(
                {colorPicker->Hue(), share, std::max(colorPicker->ValueHSV(), darkest), 1});
        case SliderType::Val:
            return ColorHsvExtensions::ToColor({colorPicker->Hue(), colorPicker->Saturation(), share, 1});
        // Hue is the type left over; GenerateBackground doesn't send it here.
        default:
            return Colour{1, 0, 0, 1};
    }
}

void SliderBackgroundController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(colorPicker));
    visit(FIELD(sliderBackground));
}

}  // namespace game::Solvanta
