#pragma once

#include "engine/objects/component.h"
#include "engine/sound/sound_event.h"
#include "ui/sound/sound_manager.h"

namespace game {

class SoundSettings;

// Lets the menu be heard: its music, and what the widgets ask for. It begins when its object is active for
// the first time, and ends with it.
class MenuSounds : public Component {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void Play(InterfaceSound sound);

    Ref<SoundSettings> settings;
    SoundInstance music;
};

}  // namespace game
