#pragma once

#include "options/colours/event_aware_slider.h"
#include "options/colours/slider_background_controller.h"
#include "options/colours/ui_input_field.h"

namespace game::Solvanta {

// What a slider changes of a colour.
enum class SliderType { Red, Green, Blue, Alpha, Hue, Sat, Val };
ENUM_NAMES(SliderType, {"Red", SliderType::Red}, {"Green", SliderType::Green}, {"Blue", SliderType::Blue},
           {"Alpha", SliderType::Alpha}, {"Hue", SliderType::Hue}, {"Sat", SliderType::Sat},
           {"Val", SliderType::Val});

// A slider for one part of a colour, 0 to 1, with its letter and its number: 0 to 360 for a hue, 0 to 255 for
// all others. It has two types and changes between them.
class LabeledColorSlider : public Component {
public:
    // Raised when the player has dragged or typed. May come more than once for one change.
    Event<float> ColorValueChanged;

    float Value() const { return slider->Value(); }
    // Moves the slider without telling anybody.
    void SetValue(float value);
    void SetSliderValueAndSendEvent(float value) { slider->SetValue(value, true); }

    SliderType CurrentType() const { return secondaryMode ? secondarySliderType : sliderType; }
    void ToggleSliderMode();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    int MaxValue() const { return CurrentType() == SliderType::Hue ? 360 : 255; }
    void UpdateInputText(float value);
    void OnSliderValueChanged(float value) { ColorValueChanged(value); }
    void OnInputSelected() { valueOnSelect = slider->Value(); }
    void OnInputValueChanged(const std::string& text);
    void OnInputEndEdit(const std::string& text);
    void RestoreValue();

    Ref<EventAwareSlider> slider;
    Ref<UiInputField> input;
    Ref<Text> label;
    Ref<SliderBackgroundController> bgController;
    bool secondaryMode = false;
    float valueOnSelect = 0;
    SliderType sliderType = SliderType::Red;
    SliderType secondarySliderType = SliderType::Red;
};

}  // namespace game::Solvanta
