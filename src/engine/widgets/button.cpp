#include "engine/widgets/button.h"

namespace game {

REGISTER_CLASS(Button);

void Button::OnPointerClick(const PointerEvent& event) {
    if (event.pointer != PointerEvent::RightButton && TakesInput()) Clicked();
}

}  // namespace game
