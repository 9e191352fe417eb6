#pragma once

#include <memory>
#include <vector>

#include "engine/sound/sound_bank.h"
#include "engine/sound/sound_device.h"
#include "engine/sound/sound_event.h"

namespace game {

class SoundEngine;

// A voice: one playing of an event.
class SoundVoice {
public:
    explicit SoundVoice(std::shared_ptr<const SoundEventData> data);
    ~SoundVoice() { Cut(); }
    SoundVoice(const SoundVoice&) = delete;

    void Start(std::shared_ptr<SoundDevice> device);
    // Fades out within some frames: a sound that is cut off clicks.
    void Stop();
    // Ends the sound at once.
    void Cut();
    bool IsPlaying() const { return playing; }
    bool IsOver() const { return !playing && framesToEnd == 0; }
    void SetParameter(int index, float value);
    void SetParameter(std::string_view name, float value) { SetParameter(data->Find(name), value); }
    float Parameter(int index) const { return parameters[index]; }
    void SetPlace(const SoundPlace& value);
    // SoundInstance::Follow.
    void Follow(std::weak_ptr<SoundVoice> other, float seconds) {
        leader = std::move(other);
        apart = seconds;
    }
    // The place of the sound; null while it is heard the same everywhere.
    const SoundPlace* Place() const { return placed ? &place : nullptr; }

    const SoundEventData& Data() const { return *data; }
    // Starts, ends and steers its layers.
    void Update(float seconds, SoundEngine& engine);
    // The loudness of the loudest layer that plays once; 0 when none of them is heard.
    float Loudness() const;

private:
    // What a layer is doing.
    struct Track {
        enum State { Waiting, Due, Sounding, Played } state = Waiting;
        float delay = 0;
        float fade = 0;
        float pitch = 1;
        float loudness = 0;
        std::shared_ptr<SoundBuffer> buffer;
        // What is played before it by a sound that waits for its turn.
        std::shared_ptr<SoundBuffer> silence;
        unsigned source = 0;
        unsigned filter = 0;
    };
    // How it reaches the ears in this frame.
    struct Hearing {
        float distance = 0;
        float volume = 0;
        // For OpenAL's listener.
        Vector3 at;
        bool isBehind = false;
    };

    bool Holds(const SoundLayer& layer) const;
    float Factor(const std::vector<SoundControl>& controls) const;
    // Whether music is still being worked out. Nobody must wait for it, and its strands begin together.
    bool IsWaiting() const;
    Hearing Hear(const SoundEngine& engine) const;
    // Whether a wall stands before it: at first, and now and then while it lasts.
    void LookForWalls(float seconds, float distance, const SoundEngine& engine);
    // When it may be heard, by the device's time: now, unless it follows another.
    double Turn() const;
    void Begin(const SoundLayer& layer, Track& track, const Hearing& hearing, SoundEngine& engine);
    void Continue(const SoundLayer& layer, Track& track, bool wanted, const Hearing& hearing, float seconds);
    void Steer(const SoundLayer& layer, Track& track, const Hearing& hearing) const;
    static void End(Track& track, Track::State next);

    std::shared_ptr<const SoundEventData> data;
    std::shared_ptr<SoundDevice> device;
    std::vector<float> parameters;
    std::vector<Track> tracks;
    std::weak_ptr<SoundVoice> leader;
    float apart = 0;
    double heardFrom = 0;
    SoundPlace place;
    bool placed = false;
    // Whether a wall stood between the sound and the ears at the last look.
    bool isBehindWall = false;
    float untilLook = 0;
    bool hasBegun = false;
    bool playing = false;
    int framesToEnd = 0;
};

}  // namespace game
