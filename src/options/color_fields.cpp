#include "options/color_fields.h"

#include "core/log/tagged_logger.h"
#include "engine/maths/maths.h"
#include "options/colours/hue_slider.h"

namespace game {

REGISTER_CLASS(ColorHueSlider);

void ColorHueSlider::OnCreate() {
    _slider->ValueChanged.Add([this](float hue) { ApplyValue(hue); });
    const std::vector<Colour> hues = Solvanta::HueSlider::GenerateHsvSpectrum();
    const Ref<Texture> strip = Texture::Make(1, int(hues.size()));
    strip->SetPixels(0, 0, 1, strip->Height(), hues);
    strip->Upload();
    _hueSliderBackground->SetTexture(strip);
}

void ColorHueSlider::ApplyValue(float hue) {
    Field::ApplyValue(hue);
    // Reports once more when that moves the handle.
    _slider->SetValue(hue);
}

void ColorHueSlider::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_slider));
    visit(FIELD(_hueSliderBackground));
}

namespace ColorFields {

REGISTER_CLASS(ColorPalette);
REGISTER_CLASS(ColorPicker);

void ColorPalette::Init() {
    if (_paletteTexture) return;
    _paletteTexture = Texture::Make(side, side, false);
    LoggerOf<ColorPalette>().Info("ColorPicker initialized");
}

void ColorPalette::SelectColor(const HsvColor& hsv) {
    Init();
    if (!Approximately(hsv.h, drawnHue)) {
        LoggerOf<ColorPalette>().Info("GeneratePaletteTexture");
        GeneratePaletteTexture(hsv);
    }
    SetMarkerPosition({hsv.s, hsv.v});
}

void ColorPalette::GeneratePaletteTexture(const HsvColor& hsv) {
    drawnHue = hsv.h;
    const int width = _paletteTexture->Width();
    for (int y = 0; y < width; ++y) {
        for (int x = 0; x < width; ++x) {
            const float saturation = float(x + 1) / float(width), brightness = float(y) / float(width);
            _paletteTexture->SetPixel(x, y, ColorValue::HsvToRgb(hsv.h, saturation, brightness, 1));
        }
    }
    _paletteTexture->Upload();
    _paletteImage->SetTexture(_paletteTexture);
}

void ColorPalette::ShowEnlargedPixels(const PixelBlock& colours) {
    drawnHue = -1;
    Init();
    for (int y = 0; y < _paletteTexture->Height(); ++y) {
        for (int x = 0; x < _paletteTexture->Width(); ++x) {
            const int column = x / PixelSide, row = y / PixelSide;
            const bool isInBlock = column < BlockSide && row < BlockSide;
            _paletteTexture->SetPixel(x, y,
                                      isInBlock ? colours[size_t(row * BlockSide + column)] : Colour::Black);
        }
    }
    _paletteTexture->Upload();
    _paletteImage->SetTexture(_paletteTexture);
}

void ColorPalette::OnDrag(const PointerEvent& event) {
    const RectPlacement& place = _paletteImage->Placement();
    Vector2 local;
    if (!place.ScreenToLocal(event.position, local)) return;
    const Vector2 size = place.Size();
    const Vector2 pivot = place.Pivot();
    ColorPicked({Clamp(local.x / size.x + pivot.x, 0, 1), Clamp(local.y / size.y + pivot.y, 0, 1)});
}

void ColorPalette::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_paletteImage));
    visit(FIELD(_marker));
}

void ColorPicker::OnCreate() {
    _palette->ColorPicked.Add(this, &ColorPicker::OnPaletteColorPicked);
    _colorHueSlider->ValueChangedHandler = {this, &ColorPicker::OnHueChanged};
    _alphaSlider->ValueChangedHandler = {this, &ColorPicker::OnAlphaChanged};
}

void ColorPicker::ApplyValue(Colour value) {
    _hsv = ColorValue::RgbToHsv(value);
    _palette->SelectColor(_hsv);
    // The sliders report while they are set, so the alpha is taken first.
    const float alpha = _hsv.a;
    _colorHueSlider->SetValue(_hsv.h);
    _alphaSlider->SetValue(alpha);
    ValueChangedHandler(value);
}

void ColorPicker::OnPaletteColorPicked(Vector2 point) {
    _hsv.s = point.x;
    _hsv.v = point.y;
    _palette->SelectColor(_hsv);
    ValueChangedHandler(GetValue());
}

void ColorPicker::OnHueChanged(float hue) {
    _hsv.h = hue;
    _palette->SelectColor(_hsv);
    ValueChangedHandler(GetValue());
}

void ColorPicker::OnAlphaChanged(float alpha) {
    _hsv.a = alpha;
    ValueChangedHandler(GetValue());
}

void ColorPicker::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_palette));
    visit(FIELD(_colorHueSlider));
    visit(FIELD(_alphaSlider));
}

}  // namespace ColorFields
}  // namespace game
