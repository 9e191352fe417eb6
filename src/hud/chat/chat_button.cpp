#include "hud/chat/chat_button.h"

#include "engine/widgets/input.h"
#include "hud/player_controls.h"

namespace game {

REGISTER_CLASS(ChatButton);

void ChatButton::OnFrame() {
    if (!Input::WentDown(Key::M) || Input::WantsText()) return;
    // Not below another screen, where nobody would see it.
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    if (!controls || !controls->IsCovered()) Down();
}

}  // namespace game
