#pragma once

#include "engine/sound/sound_event.h"

namespace game {

// The flag music: it comes from the enemy's flag, or from the teammate who carries it.
class FlagSoundEmitter {
public:
    // EventNotFoundException when no loaded bank has the event.
    explicit FlagSoundEmitter(std::string_view path);

    // In every frame. The last call of a frame decides.
    void PlayGrounded(Vector3 position) { Play(position, GroundedState); }
    void PlayCarried(Vector3 position) { Play(position, CarriedState); }
    // Until it is played again.
    void SwitchOff();
    // For good.
    void Stop();

private:
    static constexpr int GroundedState = 0;
    static constexpr int CarriedState = 1;

    void Play(Vector3 position, int flagState);

    SoundEvent event;
    int flagStateIndex;
    int musicOffIndex;
    // Empty while there is no music.
    SoundInstance instance;
    bool isStopped = false;
};

}  // namespace game
