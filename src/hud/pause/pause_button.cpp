#include "hud/pause/pause_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(PauseButton);

void PauseButton::OnPointerClick(const PointerEvent&) {
    if (Input::Touches().size() <= 1 && DisableRequests.empty()) OnClick();
}

}  // namespace game
