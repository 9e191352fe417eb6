#pragma once

#include "engine/sound/sound_event.h"

namespace game {

// The flag music: it comes from the enemy's flag, or from the teammate who carries it.
class FlagSoundEmitter {
public:
    // Takes the path of the music. EventNotFoundException when no loaded bank has the event.
    explicit FlagSoundEmitter(std::string_view path);

    // Each of these is called in every frame. The last call of a frame decides.
    void PlayGrounded(Vector3 position) { Play(position, GroundedState); }
    void PlayCarried(Vector3 position) { Play(position, CarriedState); }
    // Silences the music until it is played again.
    void SwitchOff();
    // Ends the music for good.
    void Stop();

private:
    static constexpr int GroundedState = 0;
    static constexpr int CarriedState = 1;
    static constexpr const char* FlagStateParameter = "flag state";
    static constexpr const char* MusicOffParameter = "flag music off";

    void Play(Vector3 position, int flagState);

    SoundEvent event;
    int flagStateIndex;
    int musicOffIndex;
    // What plays; empty while there is no music.
    SoundInstance instance;
    bool isStopped = false;
};

}  // namespace game
