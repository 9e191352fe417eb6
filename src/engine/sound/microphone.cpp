#include "engine/sound/microphone.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/sound/sound_clip.h"

namespace game {

namespace {

struct Recording {
    Recording() {
        Loop::Add(FramePhase::Input, [this] { Take(); });
    }
    ~Recording() { Close(); }

    void Close() {
        if (device) alcCaptureCloseDevice(device);
        device = nullptr;
        clip = nullptr;
    }

    bool Open(int rate) {
        if (input) return true;
        // Room for half a second, should a frame take that long.
        device = alcCaptureOpenDevice(nullptr, unsigned(rate), AL_FORMAT_MONO16, rate / 2);
        if (device) alcCaptureStart(device);
        return device != nullptr;
    }

    int Read(std::span<float> samples) {
        if (input) return input(samples);
        int ready = 0;
        alcGetIntegerv(device, ALC_CAPTURE_SAMPLES, 1, &ready);
        std::vector<int16_t> whole(size_t(std::min(ready, int(samples.size()))));
        alcCaptureSamples(device, whole.data(), int(whole.size()));
        for (size_t i = 0; i < whole.size(); ++i) samples[i] = float(whole[i]) / 32768;
        return int(whole.size());
    }

    // Moves what has been recorded into the clip.
    void Take() {
        std::array<float, 1024> samples;
        while (clip) {
            const int count = Read(samples);
            if (count <= 0) return;
            const int first = std::min(count, clip->Length() - position);
            clip->Write({samples.data(), size_t(first)}, position);
            clip->Write({samples.data() + first, size_t(count - first)}, 0);
            position = (position + count) % clip->Length();
            if (count < int(samples.size())) return;
        }
    }

    Microphone::Input input;
    ALCdevice* device = nullptr;
    Ref<SoundClip> clip;
    int position = 0;
};

constinit ClientLocal<Recording> recording;

}  // namespace

Ref<SoundClip> Microphone::Start(int seconds, int rate) {
    recording->Close();
    if (!recording->Open(rate)) return nullptr;
    recording->clip = SoundClip::Make("Microphone", seconds * rate, 1, rate);
    recording->position = 0;
    return recording->clip;
}

void Microphone::Stop() {
    recording->Close();
}
bool Microphone::IsRecording() {
    return bool(recording->clip);
}

int Microphone::Position() {
    recording->Take();
    return recording->position;
}

void Microphone::SetInput(Input input) {
    recording->input = std::move(input);
}

}  // namespace game
