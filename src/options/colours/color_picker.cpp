#include "options/colours/color_picker.h"

namespace game::Solvanta {

REGISTER_CLASS(ColorPicker);

// The greatest hue that a slider gives: 360 would be the same as 0.
static constexpr float hueOfSlider = 359;

void ColorPicker::OnCreate() {
    for (const Ref<LabeledColorSlider>& slider : {redHueSlider, blueValSlider, greenSatSlider, alphaSlider})
        slider->ColorValueChanged.Add(this, &ColorPicker::OnColorSliderChanged);
    hueSlider->HueValueChanged.Add(this, &ColorPicker::OnHueSliderChanged);
    palette->ColorPicked.Add(this, &ColorPicker::OnPaletteColorPicked);
    hexInput->ColorSelected.Add(this, &ColorPicker::OnHexColorSelected);
    if (dropperButton) dropperButton->Clicked.Add(this, &ColorPicker::OnDropperButtonClicked);
    slidersModeButton->Clicked.Add(this, &ColorPicker::OnSlidersModeButtonClicked);
    alphaSlider->GetObject().SetActive(useAlpha);
}

void ColorPicker::SelectColor(const Colour& colour) {
    selectedColor->Select(colour);
    UpdateFromSource(ChangeSource::MANUAL, true);
}

void ColorPicker::UpdateFromSource(ChangeSource source, bool notify) {
    TakeColorFromSource(source);
    RefreshSliders(source);
    hexInput->SelectColor(selectedColor->RGBA());
    palette->SelectColor(selectedColor->HSV());
    if (notify) ColorUpdated(selectedColor->RGBA());
}

void ColorPicker::TakeColorFromSource(ChangeSource source) {
    const float first = redHueSlider->Value(), second = greenSatSlider->Value(),
                third = blueValSlider->Value();
    switch (source) {
        case ChangeSource::RGBA:
            return selectedColor->Select(Colour{first, second, third, Alpha()});
        case ChangeSource::HSVA:
            return selectedColor->Select(HsvColor{first * hueOfSlider, second, third, Alpha()});
        case ChangeSource::HSV: {
            const Vector2 marker = palette->MarkerPosition();
            return selectedColor->Select(HsvColor{Hue(), marker.x, marker.y, Alpha()});
        }
        case ChangeSource::MANUAL:
        case ChangeSource::MARKER:
            // Whoever calls has selected it.
            return;
    }
}

void ColorPicker::RefreshSliders(ChangeSource source) {
    const Colour& rgba = selectedColor->RGBA();
    const HsvColor& hsv = selectedColor->HSV();
    if (source != ChangeSource::HSV) hueSlider->SetValue(hsv.h);
    if (source == ChangeSource::RGBA || source == ChangeSource::HSVA) return;
    redHueSlider->SetValue(slidersInHsvMode ? hsv.h / hueOfSlider : rgba.r);
    greenSatSlider->SetValue(slidersInHsvMode ? hsv.s : rgba.g);
    blueValSlider->SetValue(slidersInHsvMode ? hsv.v : rgba.b);
    if (useAlpha) alphaSlider->SetValue(rgba.a);
}

void ColorPicker::OnColorSliderChanged(float value) {
    UpdateFromSource(slidersInHsvMode ? ChangeSource::HSVA : ChangeSource::RGBA, true);
}

void ColorPicker::OnPaletteColorPicked(Vector2 point) {
    selectedColor->Select(HsvColor{Hue(), point.x, point.y, Alpha()});
    UpdateFromSource(ChangeSource::MARKER, true);
}

void ColorPicker::OnDropperButtonClicked() {
    colorBeforeDropper = selectedColor->RGBA();
    dropper->PickColors({this, &ColorPicker::OnDropperColorPicked}, {this, &ColorPicker::OnDropperCancelled});
}

void ColorPicker::OnSlidersModeButtonClicked() {
    slidersInHsvMode = !slidersInHsvMode;
    for (const Ref<LabeledColorSlider>& slider : {redHueSlider, greenSatSlider, blueValSlider})
        slider->ToggleSliderMode();
    UpdateFromSource(ChangeSource::MANUAL, false);
}

void ColorPicker::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(selectedColor));
    visit(FIELD(palette));
    visit(FIELD(hueSlider));
    visit(FIELD(redHueSlider));
    visit(FIELD(greenSatSlider));
    visit(FIELD(blueValSlider));
    visit(FIELD(alphaSlider));
    visit(FIELD(hexInput));
    visit(FIELD(dropper));
    visit(FIELD(dropperButton));
    visit(FIELD(slidersModeButton));
    visit(FIELD(defaultColor));
    visit(FIELD(useAlpha));
}

}  // namespace game::Solvanta
