#include "engine/sound/sound_clip.h"

#include <algorithm>

#include "engine/base/error.h"
#include "engine/sound/sound_device.h"

namespace game {

Ref<SoundClip> SoundClip::Make(std::string name, int length, int channels, int rate) {
    if (length <= 0 || channels <= 0 || rate <= 0) {
        throw ArgumentException("A sound clip needs a length, a channel and a rate");
    }
    const Ref<SoundClip> clip = MakeRef<SoundClip>();
    clip->SetName(std::move(name));
    clip->Take(std::vector<float>(size_t(length) * channels), channels, rate);
    return clip;
}

void SoundClip::Take(std::vector<float> value, int ofChannels, int atRate) {
    samples = std::move(value);
    channels = ofChannels;
    rate = atRate;
    length = int(samples.size()) / channels;
}

void SoundClip::Read(std::span<float> into, int offset) const {
    if (samples.empty()) return;
    size_t at = size_t(std::max(0, offset)) * channels % samples.size();
    for (float& sample : into) {
        sample = samples[at];
        if (++at == samples.size()) at = 0;
    }
}

void SoundClip::Write(std::span<const float> from, int offset) {
    const size_t at = size_t(std::max(0, offset)) * channels;
    if (at >= samples.size()) return;
    std::copy_n(from.begin(), std::min(from.size(), samples.size() - at), samples.begin() + at);
    buffer = nullptr;
}

bool SoundClip::IsOn(const SoundDevice& device) const {
    return buffer && buffer->IsOn(device);
}

std::shared_ptr<SoundBuffer> SoundClip::Upload(const std::shared_ptr<SoundDevice>& device) {
    if (IsOn(*device)) return buffer;
    if (!device->IsHeard()) {
        constexpr int rate = 1000;
        const std::vector<float> silence(size_t(Seconds() * rate));
        return buffer = std::make_shared<SoundBuffer>(device, silence, 1, rate);
    }
    Finish();
    if (samples.empty()) MakeAgain();
    buffer = std::make_shared<SoundBuffer>(device, samples, channels, rate);
    OnUploaded();
    return buffer;
}

}  // namespace game
