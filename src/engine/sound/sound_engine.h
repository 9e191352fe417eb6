#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/sound/sound_room.h"
#include "engine/sound/sound_voice.h"

namespace game {

// The sound of one client.
class SoundEngine {
public:
    SoundEngine();
    static SoundEngine& Get();

    // Made when the first sound needs it.
    const std::shared_ptr<SoundDevice>& Device();
    void Pause(bool paused) {
        if (device) device->Pause(paused);
    }
    void Play(const std::shared_ptr<SoundVoice>& voice);
    // Ends the quietest of the other sounds that play once, if it is quieter than this.
    bool MakeRoom(const SoundVoice& newest, float loudness);
    // For whoever listens in. See HeardSounds.
    Event<const std::shared_ptr<SoundVoice>&> Started;

    bool speakers = false;
    // Whether somebody looks at what is heard in silence: SoundDevice::Heard.
    bool isListenedTo = false;
    std::string recording;
    // Sound::SetWalls.
    std::function<bool(Vector3 sound, Vector3 ears)> isBehindWall;
    SoundRoom room;

    struct Bank {
        Ref<SoundBank> bank;
        int loads = 0;
    };
    std::map<std::string, Bank, std::less<>> banks;
    std::map<std::string, float, std::less<>> volumes;
    SoundPlace ears;
    // Seconds until the ears have recovered, and for how long that was so at first. Sound::Deafen.
    float deafFor = 0;
    float wasDeafFor = 1;
    // How much is heard of what happens around, 0 to 1.
    float Hearing() const;
    // Ducking: for so many seconds sounds yield to one that leads.
    void MakeWay(float seconds) { wayFor = std::max(wayFor, seconds); }
    // How much sounds yield now, 0 to 1.
    float Yielding() const { return yielding; }

private:
    void Update();
    // Opens the device again, on what the player listens to now.
    void OpenAgain();

    std::shared_ptr<SoundDevice> device;
    float sinceLook = 0;
    float wayFor = 0;
    float yielding = 0;
    // The voices that play, kept until they end, whoever else has forgotten them.
    std::vector<std::shared_ptr<SoundVoice>> playing;
    // The voices that have begun in this frame, by their event.
    std::map<const SoundEventData*, std::vector<std::shared_ptr<SoundVoice>>> begun;
};

}  // namespace game
