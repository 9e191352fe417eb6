#include "hud/chat/chat_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(ChatButton);

void ChatButton::OnFrame() {
    if (Input::WentDown(Key::M) && HearsKeys()) Down();
}

}  // namespace game
