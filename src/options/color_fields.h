#pragma once

#include <array>

#include "engine/widgets/image.h"
#include "engine/widgets/pointer.h"
#include "settings/color_value.h"
#include "ui/fields/value_sliders.h"

namespace game {

// The hue in degrees, on a strip that shows them all.
class ColorHueSlider : public Field<float> {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(float hue) override;

private:
    // The slider, from 0 to 360.
    Ref<Slider> _slider;
    Ref<RawImage> _hueSliderBackground;
};

// A field for the hex code of a colour. The pickers read theirs by themselves today.
class ColorHexField : public Field<Colour> {};

namespace ColorFields {

// All colours of one hue: more saturated to the right, brighter to the top.
class ColorPalette : public Component, public PointerDownHandler, public DragHandler {
public:
    // Saturation and brightness, 0 to 1, where the player's finger is.
    Event<Vector2> ColorPicked;
    // Makes the texture. Done on first use.
    virtual void Init();
    void SelectColor(const HsvColor& hsv);
    // The marker's place: saturation and brightness, 0 to 1.
    void SetMarkerPosition(Vector2 point) { _marker->SetAnchors(point, point); }

    // Pixels of the screen, row by row from the bottom.
    static constexpr int BlockSide = 16;
    using PixelBlock = std::array<Colour, BlockSide * BlockSide>;
    // Shows pixels in place of the colours, each as a square of 32 x 32. A palette of 512 shows them all; beyond
    // them it is black.
    void ShowEnlargedPixels(const PixelBlock& colours);

    void OnPointerDown(const PointerEvent& event) override { OnDrag(event); }
    void OnDrag(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    static constexpr int PixelSide = 32;

    // Draws all colours of this hue.
    void GeneratePaletteTexture(const HsvColor& hsv);

    Ref<RawImage> _paletteImage;
    Ref<RectPlacement> _marker;
    // A square picture of the colours.
    Ref<Texture> _paletteTexture;

private:
    // Drawing costs one conversion for each pixel.
    static constexpr int side = 128;

    float drawnHue = -1;
};

// A colour with its transparency. Reports every change; the last report of a value that was set is that
// value.
class ColorPicker : public Field<Colour> {
public:
    Colour GetValue() const override { return ColorValue::HsvToRgb(_hsv); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ApplyValue(Colour value) override;

private:
    void OnPaletteColorPicked(Vector2 point);
    void OnHueChanged(float hue);
    void OnAlphaChanged(float alpha);

    Ref<ColorPalette> _palette;
    Ref<ColorHueSlider> _colorHueSlider;
    Ref<FloatSlider> _alphaSlider;
    // The colour in that form, which keeps the hue of greys.
    HsvColor _hsv;
};

}  // namespace ColorFields
}  // namespace game
