#include "engine/sound/sound_device.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>

#include "engine/base/log.h"

namespace game {

SoundDevice::SoundDevice(bool speakers) {
    if (speakers) device = alcOpenDevice(nullptr);
    if (device) context = alcCreateContext(device, nullptr);
    if (!context) {
        if (speakers) Log::Warning("Sound", "There is no sound device: the game is silent");
        if (device) alcCloseDevice(device);
        silent = true;
        const ALCint form[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_FLOAT_SOFT,
                               ALC_FREQUENCY,
                               silentRate,
                               ALC_HRTF_SOFT,
                               ALC_FALSE,
                               0};
        device = alcLoopbackOpenDeviceSOFT(nullptr);
        context = alcCreateContext(device, form);
    }
    Use();
    // Distances are worked out for each event.
    alDistanceModel(AL_NONE);
}

SoundDevice::~SoundDevice() {
    alcSetThreadContext(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

void SoundDevice::Use() const {
    alcSetThreadContext(context);
}

void SoundDevice::Advance(float seconds) {
    if (!silent) return;
    // After a long stop nobody misses what wasn't heard.
    const int count = int(std::clamp(seconds, 0.0f, 1.0f) * silentRate);
    heard.resize(size_t(count) * 2);
    if (count > 0) alcRenderSamplesSOFT(device, heard.data(), count);
}

void SoundDevice::Pause(bool paused) {
    if (silent) return;
    paused ? alcDevicePauseSOFT(device) : alcDeviceResumeSOFT(device);
}

SoundBuffer::SoundBuffer(std::shared_ptr<SoundDevice> on, std::span<const float> samples, int channels,
                         int rate)
    : device(std::move(on)) {
    std::vector<int16_t> whole(samples.size());
    std::transform(samples.begin(), samples.end(), whole.begin(),
                   [](float sample) { return int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767); });
    device->Use();
    alGenBuffers(1, &id);
    alBufferData(id, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, whole.data(),
                 int(whole.size() * 2), rate);
}

SoundBuffer::~SoundBuffer() {
    device->Use();
    alDeleteBuffers(1, &id);
}

}  // namespace game
