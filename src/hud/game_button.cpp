#include "hud/game_button.h"

#include "engine/widgets/input.h"
#include "hud/player_controls.h"

namespace game {

bool GameButton::HearsKeys() {
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    return !Input::WantsText() && (!controls || !controls->IsCovered());
}

}  // namespace game
