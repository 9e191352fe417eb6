#pragma once

#include "engine/widgets/control.h"

namespace game {

// A button. One that is not interactable raises nothing.
class Button : public Control, public PointerClickHandler {
public:
    Event<> Clicked;

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
