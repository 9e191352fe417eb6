#pragma once

#include <fstream>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace game {

// An output of OpenAL: the speakers, or silence. In silence everything goes on as if it were heard, in the
// game's time.
class SoundDevice {
public:
    // Opens the speakers, or silence; without speakers it is silent, after one warning. What would be heard
    // in silence goes into the recording, a WAV file, if it has a name, and is there for who listens.
    explicit SoundDevice(bool speakers, const std::string& recording = "", bool isListenedTo = false);
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;

    // OpenAL's calls go to the device that is used on the thread.
    void Use() const;
    // Lets time pass in silence. Speakers have their own.
    void Advance(float seconds);
    // Seconds of sound that have been made so far: what begins now is heard from there on.
    double Time() const;
    // Silences the speakers for a while; they go on where they were.
    void Pause(bool paused);
    // The speakers or headphones are no longer there.
    bool IsGone() const;
    // Whether anybody can hear it. If not, samples don't matter: sounds only have to last as long.
    bool IsHeard() const { return isHeard; }
    // Whether there are headphones whose sound is shaped as ears hear it from each side (HRTF).
    bool HasDirections() const { return hasDirections; }
    // Low-pass filters for sources behind a wall, and for those behind one's back, where ears hear less of
    // what is high.
    unsigned Muffler() const { return muffler; }
    unsigned BackFilter() const { return backFilter; }
    // The reverb to which sources send what the surroundings give back; 0 if the device has no such thing.
    unsigned Room() const { return room; }
    // Sets the reverb by the metres to the walls on average, and how much of the sky is covered, 0 to 1.
    void SetRoom(float size, float roof);
    // What would have been heard in the last advance, left and right in turn, if somebody listens.
    std::span<const float> Heard() const { return heard; }

private:
    void WriteHeader();

    // OpenAL's own handles. Its releases declare them differently, so they aren't named here.
    struct Handles;
    const std::unique_ptr<Handles> al;
    bool silent = false;
    bool isHeard = true;
    bool hasDirections = false;
    unsigned muffler = 0;
    unsigned backFilter = 0;
    unsigned room = 0;
    unsigned echo = 0;
    float roomSize = -1;
    float roomRoof = -1;
    int rate = 24000;
    // Seconds that have passed since the last samples.
    float unheard = 0;
    std::vector<float> heard;
    std::ofstream recording;
};

// Samples as the device has them. Lasts as long as something refers to it.
class SoundBuffer {
public:
    SoundBuffer(std::shared_ptr<SoundDevice> device, std::span<const float> samples, int channels, int rate);
    ~SoundBuffer();
    SoundBuffer(const SoundBuffer&) = delete;
    unsigned Id() const { return id; }
    bool IsOn(const SoundDevice& other) const { return device.get() == &other; }

private:
    std::shared_ptr<SoundDevice> device;
    unsigned id = 0;
};

}  // namespace game
