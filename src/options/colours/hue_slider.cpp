/*
 * Paints the hue strip once, on creation, as a texture one pixel wide and 360 high, and passes the
 * slider's changes on as HueValueChanged.
 */
#include "options/colours/hue_slider.h"

#include "settings/color_value.h"

namespace game::Solvanta {

REGISTER_CLASS(HueSlider);

std::vector<Colour> HueSlider::GenerateHsvSpectrum() {
    std::vector<Colour> colours(360);
    // Stops at 359, since 360 would be the same red as 0.
    for (size_t hue = 0; hue < colours.size(); ++hue)
        colours[hue] = ColorValue::HsvToRgb(float(hue), 1, 1, 1);
    return colours;
}

void HueSlider::OnCreate() {
    // The value goes on unscaled, so the slider itself must run in degrees.
    slider->ValueChanged.Add([this](float hue) { HueValueChanged(hue); });
    GenerateBackground();
}

void HueSlider::GenerateBackground() {
    const std::vector<Colour> colours = GenerateHsvSpectrum();
    const Ref<Texture> strip = Texture::Make(1, int(colours.size()));
    strip->SetPixels(0, 0, 1, strip->Height(), colours);
    strip->Upload();
    hueSliderBackground->SetTexture(strip);
}

void HueSlider::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(slider));
    visit(FIELD(hueSliderBackground));
}

}  // namespace game::Solvanta
