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
    // Ends the quietest of the sounds that play once, if it is quieter than this.
    bool MakeRoom(float loudness);
    // For whoever listens in. See HeardSounds.
    Event<const std::shared_ptr<SoundVoice>&> Started;

    bool speakers = false;
    // Somebody looks at what is heard in silence: SoundDevice::Heard.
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
    // 0 to 1: of what happens around.
    float Hearing() const;
    // For so many seconds sounds yield to one that leads.
    void MakeWay(float seconds) { wayFor = std::max(wayFor, seconds); }
    // 0 to 1: how much they do so now.
    float Yielding() const { return yielding; }

private:
    void Update();
    // On the device that the player listens to now.
    void OpenAgain();

    std::shared_ptr<SoundDevice> device;
    float sinceLook = 0;
    float wayFor = 0;
    float yielding = 0;
    // Kept until they end, whoever else has forgotten them.
    std::vector<std::shared_ptr<SoundVoice>> playing;
    // Those that have begun in this frame.
    std::map<const SoundEventData*, std::vector<std::shared_ptr<SoundVoice>>> begun;
};

}  // namespace game
