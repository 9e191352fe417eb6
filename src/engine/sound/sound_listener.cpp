#include "engine/sound/sound_listener.h"

#include "engine/sound/sound.h"

namespace game {

REGISTER_CLASS(SoundListener);

void SoundListener::OnLateFrame() {
    const Object& object = GetObject();
    Sound::SetEars({object.Position(), object.Forward(), object.Up(), {}});
}

}  // namespace game
