#pragma once

#include "engine/objects/component.h"
#include "engine/sound/sound_event.h"

namespace game {

// Ambient sound, the air of a level: one sound for all of it, in which the wind changes every minute or two,
// and zones with sounds of their own. The level's object "AmbientSound" and its children say by their tags
// what they are (see AmbientTypeRegistry).
class AmbientSound : public Component {
public:
    // Called once a match, when the level is there. A level without such an object gets the usual air.
    static void Play();

    void OnRemoved() override;

private:
    void Init();
    Routine WindRoutine();

    SoundInstance sound;
};

}  // namespace game
