#pragma once

#include <memory>
#include <span>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace game {

// An output of OpenAL: the speakers, or silence. In silence everything goes on as if it were heard, in the
// game's time.
class SoundDevice {
public:
    // Without speakers it is silent, after one warning.
    explicit SoundDevice(bool speakers);
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;

    // OpenAL's calls go to the device that is used on the thread.
    void Use() const;
    // Lets time pass in silence. Speakers have their own.
    void Advance(float seconds);
    // The speakers say nothing meanwhile, and go on where they were.
    void Pause(bool paused);
    // What would have been heard in the last advance, left and right in turn.
    std::span<const float> Heard() const { return heard; }

    static constexpr int silentRate = 24000;

private:
    ALCdevice_struct* device = nullptr;
    ALCcontext_struct* context = nullptr;
    bool silent = false;
    std::vector<float> heard;
};

// Samples as the device has them. Lasts as long as something refers to it.
class SoundBuffer {
public:
    SoundBuffer(std::shared_ptr<SoundDevice> device, std::span<const float> samples, int channels, int rate);
    ~SoundBuffer();
    SoundBuffer(const SoundBuffer&) = delete;
    unsigned Id() const { return id; }

private:
    std::shared_ptr<SoundDevice> device;
    unsigned id = 0;
};

}  // namespace game
