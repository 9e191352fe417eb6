#pragma once

#include "engine/widgets/control.h"

namespace game {

// Listeners run in the order added. One that is not interactable raises nothing.
class Button : public Control, public PointerClickHandler {
public:
    Event<> Clicked;

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
