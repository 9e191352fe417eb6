#pragma once

#include "engine/widgets/slider.h"

namespace game {

// A slider whose caller says each time whether its listeners hear of the new value.
class EventAwareSlider : public Slider {
public:
    void SetValue(float value, bool sendCallback) {
        sendCallback ? Slider::SetValue(value) : SetValueSilently(value);
    }
};

}  // namespace game
