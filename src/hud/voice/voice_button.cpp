#include "hud/voice/voice_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(VoiceButton);

void VoiceButton::OnFrame() {
    if (Input::WentDown(Key::V) && HearsKeys()) Down();
    if (Input::WentUp(Key::V)) Up();
}

}  // namespace game
