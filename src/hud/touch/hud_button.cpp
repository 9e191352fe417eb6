/*
 * Switches touch and visibility together, so the two cannot disagree here.
 */
#include "hud/touch/hud_button.h"

namespace game {

void HudButton::SetShown(bool shown) {
    SetIsActive(shown);
    GetObject().SetActive(shown);
}

}  // namespace game
