#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <set>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/sound/sound_bank.h"
#include "engine/sound/synth_clip.h"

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
    static float Loudness(const SoundEventData& event, const SoundLayer& layer);
    static std::vector<float> Face(const std::vector<float>& samples, int rate,
                                   const std::vector<float>& moments);
    static float Difference(const std::vector<float>& a, const std::vector<float>& b);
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

// The loudest tenth of a second as ears weigh it, in LUFS.
float SoundContentTest::Loudness(const SoundEventData& event, const SoundLayer& layer) {
    SoundClip& clip = *layer._clips[0];
    std::vector<float> samples = Samples(clip);
    const int rate = clip.Rate();
    // 4 dB more of what is high, as a head gives it.
    const float turn = 2 * 3.1415927f * 1500 / float(rate);
    const float gain = std::pow(10.0f, 4.0f / 40);
    const float alpha = std::sin(turn) / 1.4142f * std::sqrt(gain);
    const float c = std::cos(turn), s = 2 * alpha;
    const float a0 = (gain + 1) - (gain - 1) * c + s;
    const float b[] = {gain * ((gain + 1) + (gain - 1) * c + s) / a0,
                       -2 * gain * ((gain - 1) + (gain + 1) * c) / a0,
                       gain * ((gain + 1) + (gain - 1) * c - s) / a0};
    const float a[] = {2 * ((gain - 1) - (gain + 1) * c) / a0, ((gain + 1) - (gain - 1) * c - s) / a0};
    float in[2] = {}, out[2] = {};
    for (float& sample : samples) {
        const float now = b[0] * sample + b[1] * in[0] + b[2] * in[1] - a[0] * out[0] - a[1] * out[1];
        in[1] = std::exchange(in[0], sample);
        out[1] = std::exchange(out[0], now);
        sample = now;
    }
    const size_t window = size_t(rate) / 10;
    float loudest = 0;
    for (size_t from = 0; from == 0 || from + window <= samples.size(); from += window / 10) {
        const auto first = samples.begin() + std::ptrdiff_t(from);
        const auto last = samples.begin() + std::ptrdiff_t(std::min(samples.size(), from + window));
        loudest = std::max(loudest, Energy({first, last}));
    }
    return Decibels(loudest / float(window)) - 0.7f + 20 * std::log10(event._volume * layer._volume);
}

TEST_F(SoundContentTest, SignalsAreEquallyLoud) {
    int count = 0;
    for (const auto& event : events) {
        const bool isSignal = event->_path.starts_with("event:/Game/Signals/") ||
                              event->_path == "event:/Game/Common/MatchStarted" ||
                              event->_path == "event:/Game/Common/FinalRound";
        if (!isSignal) continue;
        ++count;
        EXPECT_NEAR(Loudness(*event, event->_layers[0]), -15, 1.5f) << event->_path;
    }
    EXPECT_GT(count, 10);
}

// They are loudest at once, and their beginning stands out.
TEST_F(SoundContentTest, ShotsCrack) {
    for (const auto& event : events) {
        if (!event->_path.ends_with("/TpsShot")) continue;
        SoundClip& clip = *event->_layers[0]._clips[0];
        std::vector<float> samples = Samples(clip);
        const auto peak =
            std::ranges::max_element(samples, {}, [](float sample) { return std::abs(sample); });
        EXPECT_LE(float(peak - samples.begin()) / float(clip.Rate()), 0.004f) << event->_path;
        const float highest = *peak * *peak;
        samples.resize(std::min(samples.size(), size_t(clip.Rate()) / 4));
        EXPECT_GE(Decibels(highest) - Decibels(Energy(samples) / float(samples.size())), 9) << event->_path;
    }
}

// No sound matters more: in one range of pitches it stands above the loudest of one's own guns.
TEST_F(SoundContentTest, TheHitMarkerIsHeardThroughOnesOwnShots) {
    const auto levels = [this](const char* path) {
        const SoundEventData& event = Find(path);
        const SoundLayer& layer = event._layers[0];
        std::vector<float> samples = Samples(*layer._clips[0]);
        const int rate = layer._clips[0]->Rate();
        samples.resize(std::min(samples.size(), size_t(rate) * 6 / 100));
        std::vector<float> levels;
        for (const float pitch : {800.0f, 1500.0f, 3000.0f, 4500.0f, 7000.0f})
            levels.push_back(Energy(Above(pitch, samples, rate)));
        for (size_t i = 0; i + 1 < levels.size(); ++i)
            levels[i] = Decibels(levels[i] - levels[i + 1]) + 20 * std::log10(event._volume * layer._volume);
        levels.pop_back();
        return levels;
    };
    const std::vector<float> marker = levels("event:/Game/Common/hitmarker");
    for (const char* gun : {"event:/Game/Weapons/AKR/FpsShot", "event:/Game/Weapons/M4/FpsShot"}) {
        const std::vector<float> shot = levels(gun);
        float best = -100;
        for (size_t i = 0; i < shot.size(); ++i) best = std::max(best, marker[i] - shot[i]);
        EXPECT_GE(best, 8) << gun;
    }
}

TEST_F(SoundContentTest, StepsAreHeardOnAPhone) {
    const SoundEventData& shot = Find("event:/Game/Weapons/AKR/TpsShot");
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
                EXPECT_NEAR(OnAPhone(event, layer, *clip), rifle - 7, 6) << clip->Name();
                variants.insert(samples);
            }
            EXPECT_EQ(variants.size(), layer._clips.size()) << path;
        }
    }
}

// The levels in decibels of some ranges of pitches, from one moment to the next: what an ear tells sounds by.
std::vector<float> SoundContentTest::Face(const std::vector<float>& samples, int rate,
                                          const std::vector<float>& moments) {
    std::vector<float> face;
    const size_t count = moments.size() - 1;
    for (const float pitch : {speakerFrom, 800.0f, 1400.0f, 2500.0f, 4500.0f, 8000.0f}) {
        if (pitch > float(rate) * 0.4f) break;
        const std::vector<float> high = Above(pitch, samples, rate);
        for (size_t i = 0; i < count; ++i) {
            const auto at = [&](float time) {
                return high.begin() + std::ptrdiff_t(std::min(high.size(), size_t(time * float(rate))));
            };
            face.push_back(Energy({at(moments[i]), at(moments[i + 1])}));
        }
    }
    const float whole = std::accumulate(face.begin(), face.begin() + std::ptrdiff_t(count), 0.0f);
    for (size_t i = 0; i + count < face.size(); ++i) face[i] = std::max(0.0f, face[i] - face[i + count]);
    for (float& level : face) level = std::max(-50.0f, Decibels(level / whole));
    return face;
}

// The root of the mean square of their differences.
float SoundContentTest::Difference(const std::vector<float>& a, const std::vector<float>& b) {
    float sum = 0;
    for (size_t i = 0; i < a.size(); ++i) sum += (a[i] - b[i]) * (a[i] - b[i]);
    return std::sqrt(sum / float(a.size()));
}

TEST_F(SoundContentTest, NoTwoGunsSoundAlike) {
    std::map<std::string, std::vector<float>> faces;
    for (const auto& event : events) {
        if (!event->_path.ends_with("/TpsShot")) continue;
        SoundClip& clip = *event->_layers[0]._clips[0];
        faces[event->_path] =
            Face(Samples(clip), clip.Rate(), {0, 0.012f, 0.03f, 0.06f, 0.1f, 0.17f, 0.3f, 0.5f, 0.8f});
    }
    EXPECT_EQ(faces.size(), 21u);
    // The same shot a quarter of a tone higher is 1 off.
    for (auto a = faces.begin(); a != faces.end(); ++a) {
        for (auto b = std::next(a); b != faces.end(); ++b)
            EXPECT_GT(Difference(a->second, b->second), 4) << a->first << " and " << b->first;
    }
}

TEST_F(SoundContentTest, TheMenusMusicGoesOnForAMinuteWithoutRepeating) {
    const SoundLayer& theme = Find("event:/Music/Menu")._layers[0];
    SynthRecipe recipe = dynamic_cast<SynthClip&>(*theme._clips[0]).recipe;
    recipe._rate = 8000;
    recipe._wide = false;
    const std::vector<float> samples = Synthesize(recipe);
    EXPECT_TRUE(theme._loop);
    EXPECT_GE(recipe._length, 60);
    // Its end runs on into its start.
    float step = 0;
    for (size_t i = 1; i < 800; ++i) step = std::max(step, std::abs(samples[i] - samples[i - 1]));
    EXPECT_LE(std::abs(samples.front() - samples.back()), step);

    // Stretches of five seconds, each against all others, whatever beat they begin on.
    constexpr float stretch = 5;
    const std::vector<float> moments{0, 0.6f, 1.2f, 1.8f, 2.5f, 3.1f, 3.7f, 4.3f, 5};
    std::vector<std::vector<float>> faces;
    for (float time = 0; time + stretch <= recipe._length; time += stretch / 2) {
        const auto first = samples.begin() + std::ptrdiff_t(time * 8000);
        faces.push_back(Face({first, first + std::ptrdiff_t(stretch * 8000)}, 8000, moments));
    }
    for (size_t a = 0; a < faces.size(); ++a) {
        for (size_t b = a + 1; b < faces.size(); ++b)
            EXPECT_GT(Difference(faces[a], faces[b]), 1)
                << "at " << float(a) * 2.5f << " and " << float(b) * 2.5f;
    }
}

}  // namespace
}  // namespace game
