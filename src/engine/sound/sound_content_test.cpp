#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/sound/sound_bank.h"

namespace game {
namespace {

// What a phone's speaker gives.
constexpr float speakerFrom = 450;

// The sounds of the game as they are measured: nobody listens to them here.
class SoundContentTest : public testing::Test {
protected:
    SoundContentTest() {
        for (const Ref<SoundBank>& bank : Assets::LoadAll<SoundBank>("Sounds/Banks")) {
            for (const auto& event : bank->_events) events.push_back(event);
        }
    }

    static std::vector<float> Samples(SoundClip& clip) {
        clip.Finish();
        std::vector<float> samples(size_t(clip.Length()));
        clip.Read(samples, 0);
        return samples;
    }
    static float Energy(const std::vector<float>& samples) {
        double sum = 0;
        for (const float sample : samples) sum += double(sample) * sample;
        return float(sum);
    }
    static float Decibels(float energy) { return 10 * std::log10(energy + 1e-9f); }

    // What is left above a pitch: two filters of the second order.
    static std::vector<float> Above(float pitch, std::vector<float> samples, int rate) {
        const float k = std::tan(3.1415927f * pitch / float(rate));
        const float norm = 1 / (1 + 1.4142f * k + k * k);
        for (int pass = 0; pass < 2; ++pass) {
            float in[2] = {}, out[2] = {};
            for (float& sample : samples) {
                const float now = norm * (sample - 2 * in[0] + in[1] - 2 * (k * k - 1) * out[0] -
                                          (1 - 1.4142f * k + k * k) * out[1]);
                in[1] = std::exchange(in[0], sample);
                out[1] = std::exchange(out[0], now);
                sample = now;
            }
        }
        return samples;
    }
    // As loud as the event plays it to somebody who stands beside it and has a phone.
    static float OnAPhone(const SoundEventData& event, const SoundLayer& layer, SoundClip& clip) {
        const std::vector<float> samples = Samples(clip);
        return Decibels(Energy(Above(speakerFrom, samples, clip.Rate())) / float(clip.Rate())) +
               20 * std::log10(event._volume * layer._volume);
    }
    const SoundEventData& Find(std::string_view path) const {
        for (const auto& event : events) {
            if (event->_path == path) return *event;
        }
        throw std::out_of_range(std::string(path));
    }

    Client client;
    Client::Scope scope{client};
    std::vector<std::shared_ptr<SoundEventData>> events;
};

TEST_F(SoundContentTest, StepsAreHeardOnAPhone) {
    const SoundEventData& shot = Find("event:/Game/Weapons/Rifle/TpsShot");
    const float rifle = OnAPhone(shot, shot._layers[0], *shot._layers[0]._clips[0]);
    for (const char* path : {"event:/Game/Player/TpsFootstep", "event:/Game/Player/TpsLand"}) {
        const SoundEventData& event = Find(path);
        EXPECT_EQ(event._layers.size(), 4u) << "one for each surface";
        for (const SoundLayer& layer : event._layers) {
            std::set<std::vector<float>> variants;
            for (const Ref<SoundClip>& clip : layer._clips) {
                const std::vector<float> samples = Samples(*clip);
                const float left = Energy(Above(speakerFrom, samples, clip->Rate()));
                EXPECT_GT(Decibels(left) - Decibels(Energy(samples)), -6) << clip->Name();
                EXPECT_NEAR(OnAPhone(event, layer, *clip), rifle - 8, 5) << clip->Name();
                variants.insert(samples);
            }
            EXPECT_EQ(variants.size(), layer._clips.size()) << path;
        }
    }
}

}  // namespace
}  // namespace game
