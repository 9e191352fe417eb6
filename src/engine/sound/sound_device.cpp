#include "engine/sound/sound_device.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <tuple>

#include "engine/base/log.h"

namespace game {

// What a wall leaves of a sound: 4 dB less of all, and another 9 above 5 kHz.
static constexpr float behindWall = 0.63f;
static constexpr float highsBehindWall = 0.35f;
static constexpr float highsFromBehind = 0.5f;

static unsigned MakeFilter(float gain, float highs) {
    unsigned filter = 0;
    alGenFilters(1, &filter);
    alFilteri(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    alFilterf(filter, AL_LOWPASS_GAIN, gain);
    alFilterf(filter, AL_LOWPASS_GAINHF, highs);
    return filter;
}

// Echoes are made for OpenAL as it was before 1.24.2, when most of them came out half as loud as they should.
static float EchoShare() {
    int major = 0, minor = 0, patch = 0;
    const char* const version = alGetString(AL_VERSION);
    if (version) std::sscanf(version, "%*s ALSOFT %d.%d.%d", &major, &minor, &patch);
    return std::tuple(major, minor, patch) < std::tuple(1, 24, 2) ? 1 : 0.5f;
}

struct SoundDevice::Handles {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
};

SoundDevice::SoundDevice(bool speakers, const std::string& recordingFile, bool isListenedTo)
    : al(std::make_unique<Handles>()) {
    // OpenAL limits by itself only where samples are whole numbers.
    const ALCint limited[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    if (speakers) al->device = alcOpenDevice(nullptr);
    if (al->device) al->context = alcCreateContext(al->device, limited);
    if (!al->context) {
        if (speakers) Log::Warning("Sound", "There is no sound device: the game is silent");
        if (al->device) alcCloseDevice(al->device);
        silent = true;
        if (!recordingFile.empty()) {
            rate = 48000;
            recording.open(recordingFile, std::ios::binary);
            WriteHeader();
        } else if (!isListenedTo) {
            isHeard = false;
            rate = 8000;
        }
        const ALCint form[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_FLOAT_SOFT,
                               ALC_FREQUENCY,
                               rate,
                               ALC_HRTF_SOFT,
                               ALC_FALSE,
                               ALC_OUTPUT_LIMITER_SOFT,
                               ALC_TRUE,
                               0};
        al->device = alcLoopbackOpenDeviceSOFT(nullptr);
        al->context = alcCreateContext(al->device, form);
    }
    Use();
    // Distances are worked out for each event.
    alDistanceModel(AL_NONE);
    ALCint hrtf = 0;
    alcGetIntegerv(al->device, ALC_HRTF_SOFT, 1, &hrtf);
    hasDirections = hrtf != 0;
    muffler = MakeFilter(behindWall, highsBehindWall);
    backFilter = MakeFilter(1, highsFromBehind);
    // OpenAL's echo doesn't survive the few samples that a short frame has at this rate.
    if (!isHeard) return;
    alGetError();
    alGenAuxiliaryEffectSlots(1, &room);
    alGenEffects(1, &echo);
    alEffecti(echo, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
    if (alGetError() != AL_NO_ERROR) room = 0;
    SetRoom(30, 0);
}

SoundDevice::~SoundDevice() {
    if (recording.is_open()) WriteHeader();
    alcSetThreadContext(nullptr);
    alcDestroyContext(al->context);
    alcCloseDevice(al->device);
}

void SoundDevice::Use() const {
    alcSetThreadContext(al->context);
}

void SoundDevice::SetRoom(float size, float roof) {
    if (!room) return;
    // Somebody walks into it.
    if (roomSize >= 0) {
        size = roomSize + (size - roomSize) * 0.35f;
        roof = roomRoof + (roof - roomRoof) * 0.35f;
    }
    if (std::abs(size - roomSize) < 0.1f && std::abs(roof - roomRoof) < 0.02f) return;
    roomSize = size;
    roomRoof = roof;
    const auto between = [roof](float open, float closed) { return open + (closed - open) * roof; };
    // Outside the next houses answer, late and dull; a room answers at once, and goes on the longer the
    // larger it is.
    const float way = size * 2 / 343;
    alEffectf(echo, AL_REVERB_DENSITY, between(0.5f, 1));
    alEffectf(echo, AL_REVERB_DIFFUSION, between(0.6f, 1));
    alEffectf(echo, AL_REVERB_GAIN, between(0.4f, 0.9f) * EchoShare());
    alEffectf(echo, AL_REVERB_GAINHF, between(0.3f, 0.75f));
    alEffectf(echo, AL_REVERB_DECAY_TIME, between(1.2f + size * 0.02f, 0.5f + size * 0.13f));
    alEffectf(echo, AL_REVERB_DECAY_HFRATIO, between(0.45f, 0.7f));
    alEffectf(echo, AL_REVERB_REFLECTIONS_GAIN, between(0.6f, 0.5f));
    alEffectf(echo, AL_REVERB_REFLECTIONS_DELAY, std::clamp(way * between(1, 0.3f), 0.003f, 0.2f));
    alEffectf(echo, AL_REVERB_LATE_REVERB_GAIN, between(0.65f, 1.6f));
    alEffectf(echo, AL_REVERB_LATE_REVERB_DELAY, std::clamp(way * between(0.7f, 0.2f), 0.003f, 0.1f));
    alAuxiliaryEffectSloti(room, AL_EFFECTSLOT_EFFECT, int(echo));
}

void SoundDevice::Advance(float seconds) {
    if (!silent) return;
    // After a long stop nobody misses what wasn't heard.
    unheard = std::clamp(unheard + seconds, 0.0f, 1.0f);
    const int count = int(unheard * float(rate));
    heard.clear();
    // A recording has short frames, too, and OpenAL's echo doesn't survive a few samples.
    if (recording.is_open() && count < 256) return;
    unheard -= float(count) / float(rate);
    heard.resize(size_t(count) * 2);
    if (count > 0) alcRenderSamplesSOFT(al->device, heard.data(), count);
    recording.write(reinterpret_cast<const char*>(heard.data()),
                    std::streamsize(heard.size() * sizeof(float)));
}

// Writes the head of a WAV file: at the start, and again when the length is known.
void SoundDevice::WriteHeader() {
    const uint32_t length = recording.tellp() > 0 ? uint32_t(recording.tellp()) : 0;
    const uint32_t bytes = length > 0 ? length - 44 : 0;
    // "RIFF", the length of what follows, "WAVE"; "fmt ", its length, floats in two channels, their rate, bytes
    // in a second, and that both channels take 8 bytes, each 32 bits; "data" and its length.
    const uint32_t words[] = {0x46464952,     bytes + 36,         0x45564157, 0x20746D66, 16,   0x00020003,
                              uint32_t(rate), uint32_t(rate) * 8, 0x00200008, 0x61746164, bytes};
    recording.seekp(0);
    recording.write(reinterpret_cast<const char*>(words), sizeof(words));
}

bool SoundDevice::IsGone() const {
    if (silent) return false;
    ALCint connected = 1;
    alcGetIntegerv(al->device, ALC_CONNECTED, 1, &connected);
    return !connected;
}

double SoundDevice::Time() const {
    ALCint64SOFT nanoseconds = 0;
    alcGetInteger64vSOFT(al->device, ALC_DEVICE_CLOCK_SOFT, 1, &nanoseconds);
    return double(nanoseconds) * 1e-9;
}

void SoundDevice::Pause(bool paused) {
    if (silent) return;
    paused ? alcDevicePauseSOFT(al->device) : alcDeviceResumeSOFT(al->device);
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
