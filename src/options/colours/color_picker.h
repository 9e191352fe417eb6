#pragma once

#include "options/colours/dropper.h"
#include "options/colours/hex_input.h"
#include "options/colours/hue_slider.h"
#include "options/colours/labeled_color_slider.h"
#include "options/colours/selected_color_controller.h"

namespace game::Solvanta {

// Everything that a colour can be chosen with, kept in step: a palette with the hue beside it, sliders for
// red, green and blue or for hue, saturation and brightness, one for the alpha, a hex code, and the screen.
class ColorPicker : public Component {
public:
    // Raised when the player or SelectColor has changed the colour; the first time when it starts.
    Event<Colour> ColorUpdated;

    void SelectColor(const Colour& colour);
    const Colour& SelectedColor() const { return selectedColor->RGBA(); }

    // What the widgets stand at. Saturation and brightness are only right while the sliders show them.
    float Alpha() const { return useAlpha ? alphaSlider->Value() : 1; }
    float Hue() const { return hueSlider->Value(); }
    float Saturation() const { return greenSatSlider->Value(); }
    float ValueHSV() const { return blueValSlider->Value(); }
    bool IsAlphaBeingUsed() const { return useAlpha; }

    void OnCreate() override;
    void OnStart() override { SelectColor(defaultColor); }
    void VisitFields(FieldVisitor& visit) override;

private:
    // Where a change comes from.
    enum class ChangeSource {
        MANUAL,  // code, the hex code, the screen
        RGBA,    // a slider that shows a part of this form
        HSVA,
        HSV,     // the hue beside the palette
        MARKER,  // the palette
    };

    // The one way in which all others follow.
    void UpdateFromSource(ChangeSource source, bool notify);
    void TakeColorFromSource(ChangeSource source);
    void RefreshSliders(ChangeSource source);

    void OnColorSliderChanged(float value);
    void OnHueSliderChanged(float hue) { UpdateFromSource(ChangeSource::HSV, true); }
    void OnPaletteColorPicked(Vector2 point);
    void OnHexColorSelected(Colour colour) { SelectColor(colour); }
    void OnDropperButtonClicked();
    void OnDropperColorPicked(Colour colour) { SelectColor(colour); }
    void OnDropperCancelled() { SelectColor(colorBeforeDropper); }
    void OnSlidersModeButtonClicked();

    bool slidersInHsvMode = false;
    Ref<SelectedColorController> selectedColor;
    Ref<ColorPalette> palette;
    Ref<HueSlider> hueSlider;
    Ref<LabeledColorSlider> redHueSlider;
    Ref<LabeledColorSlider> greenSatSlider;
    Ref<LabeledColorSlider> blueValSlider;
    Ref<LabeledColorSlider> alphaSlider;
    Ref<HexInput> hexInput;
    Ref<Dropper> dropper;
    // The button for picking from the screen; may be missing.
    Ref<Button> dropperButton;
    Ref<Button> slidersModeButton;
    Colour defaultColor;
    bool useAlpha = true;
    Colour colorBeforeDropper;
};

}  // namespace game::Solvanta
