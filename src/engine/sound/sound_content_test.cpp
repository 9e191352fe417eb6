#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <complex>
#include <map>
#include <numeric>
#include <set>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/sound/sound_bank.h"
#include "engine/sound/sound_measures.h"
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
    static float Around(float pitch, const SoundEventData& event);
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

// The loudness of the loudest tenth of a second.
float SoundContentTest::Loudness(const SoundEventData& event, const SoundLayer& layer) {
    SoundClip& clip = *layer._clips[0];
    return LoudestPart(Samples(clip), clip.Rate(), 0.1f) + 20 * std::log10(event._volume * layer._volume);
}

TEST_F(SoundContentTest, SignalsAreEquallyLoud) {
    int count = 0;
    for (const auto& event : events) {
        const bool isSignal = event->_path.starts_with("event:/Game/Signals/") ||
                              event->_path == "event:/Game/Common/MatchStarted" ||
                              event->_path == "event:/Game/Common/FinalRound" ||
                              event->_path == "event:/Game/Bomb/Beep" ||
                              event->_path == "event:/Game/Bomb/Defused";
        if (!isSignal) continue;
        ++count;
        EXPECT_NEAR(Loudness(*event, event->_layers[0]), -15, 1.5f) << event->_path;
    }
    EXPECT_GT(count, 10);
}

// A radio or a pigeon beside one doesn't hide who comes near.
TEST_F(SoundContentTest, TheSurroundingsAreSofterThanSteps) {
    const SoundEventData& steps = Find("event:/Game/Player/TpsFootstep");
    float softest = 0;
    for (const SoundLayer& layer : steps._layers) softest = std::min(softest, Loudness(steps, layer));
    int count = 0;
    for (const auto& event : events) {
        if (!event->_path.starts_with("event:/Ambience/")) continue;
        for (const SoundLayer& layer : event->_layers) {
            ++count;
            EXPECT_LT(Loudness(*event, layer), softest - 8) << event->_path;
        }
    }
    EXPECT_GT(count, 8);
}

// Shots are loudest at once, and their beginning stands out.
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

// Who holds the trigger still hears who comes: the quicker a gun shoots, the softer is each shot.
TEST_F(SoundContentTest, NoBurstIsLouderThanTheHeaviestRifles) {
    struct Gun {
        const char* name;
        float shotsInAMinute;
    };
    constexpr Gun guns[] = {{"AKR", 600}, {"AKR12", 650}, {"M4", 690},    {"M16", 560}, {"FAMAS", 740},
                            {"P90", 860}, {"MP5", 720},   {"UMP45", 600}, {"MP7", 780}};
    float rifle = 0;
    for (const Gun& gun : guns) {
        const SoundEventData& shot = Find("event:/Game/Weapons/" + std::string(gun.name) + "/FpsShot");
        SoundClip& clip = *shot._layers[0]._clips[0];
        const float shotEnergy = Energy(WeighedByEars(Samples(clip), clip.Rate())) / float(clip.Rate());
        const float burst = Decibels(shotEnergy * gun.shotsInAMinute / 60) +
                            20 * std::log10(shot._volume * shot._layers[0]._volume);
        if (rifle == 0) rifle = burst;
        EXPECT_LT(burst, rifle + 0.5f) << gun.name;
    }
}

// The power around a pitch, as wide as an ear hears one sound through another, in the first 60 ms.
float SoundContentTest::Around(float pitch, const SoundEventData& event) {
    SoundClip& clip = *event._layers[0]._clips[0];
    const std::vector<float> samples = Samples(clip);
    const size_t count = std::min(samples.size(), size_t(clip.Rate()) * 6 / 100);
    float power = 0;
    for (float step = -0.08f; step <= 0.08f; step += 0.005f) {
        const float turn = 2 * 3.1415927f * pitch * (1 + step) / float(clip.Rate());
        std::complex<float> sum;
        for (size_t i = 0; i < count; ++i) sum += samples[i] * std::polar(1.0f, turn * float(i));
        power += std::norm(sum);
    }
    return Decibels(power / float(clip.Rate())) + 20 * std::log10(event._volume * event._layers[0]._volume);
}

// No sound matters more: one of its two pitches stands out, but doesn't drown the rifle.
TEST_F(SoundContentTest, TheHitMarkerIsHeardThroughOnesOwnShots) {
    const SoundEventData& marker = Find("event:/Game/Common/hitmarker");
    for (const char* gun : {"AKR", "M4", "M16", "MP5"}) {
        const SoundEventData& shot = Find("event:/Game/Weapons/" + std::string(gun) + "/FpsShot");
        float best = -100;
        for (const float pitch : {2300.0f, 3600.0f})
            best = std::max(best, Around(pitch, marker) - Around(pitch, shot));
        EXPECT_NEAR(best, 11, 4) << gun;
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
    // How unlike two shots are: the same one a quarter of a tone higher is 1 off.
    for (auto a = faces.begin(); a != faces.end(); ++a) {
        for (auto b = std::next(a); b != faces.end(); ++b)
            EXPECT_GT(Difference(a->second, b->second), 4) << a->first << " and " << b->first;
    }
}

// Who knows guns hears which one is reloaded. Other pitches of one sound wouldn't do: an ear takes them for the same.
TEST_F(SoundContentTest, GunsOfEachMakeAreReloadedWithSoundsOfTheirOwn) {
    for (const std::string moment : {"MagazineOut", "MagazineThrow", "MagazineIn", "BoltForward"}) {
        // Of each what it is like at its own pitch, and at others.
        std::map<std::string, std::vector<std::vector<float>>> faces;
        for (const auto& event : events) {
            if (!event->_path.ends_with("/Fps" + moment)) continue;
            SoundClip& clip = *event->_layers[0]._clips[0];
            const std::vector<float> samples = Samples(clip);
            for (const float pitch : {1.0f, 0.75f, 0.8f, 0.86f, 0.92f, 1.08f, 1.16f, 1.25f, 1.34f}) {
                const float rate = float(clip.Rate()) * pitch * event->_layers[0]._pitch;
                faces[event->_path].push_back(Face(samples, int(rate), {0, 0.02f, 0.05f, 0.1f, 0.16f, 0.3f}));
            }
        }
        EXPECT_GE(faces.size(), 4u) << moment;
        for (auto a = faces.begin(); a != faces.end(); ++a) {
            for (auto b = std::next(a); b != faces.end(); ++b) {
                float least = 100;
                for (const auto& other : b->second) least = std::min(least, Difference(a->second[0], other));
                EXPECT_GT(least, 1.8f) << a->first << " and " << b->first;
            }
        }
    }
}

// Explosions have a body: after the blow it goes on, also from a phone.
TEST_F(SoundContentTest, ExplosionsGoOnWhereShotsAreOver) {
    const auto rest = [this](const char* path) {
        SoundClip& clip = *Find(path)._layers[0]._clips[0];
        const std::vector<float> samples = Above(speakerFrom, Samples(clip), clip.Rate());
        const size_t blow = size_t(clip.Rate()) / 20, end = size_t(clip.Rate()) * 3 / 10;
        return Decibels(Energy({samples.data() + blow, end - blow}) / Energy({samples.data(), blow}));
    };
    const float rifle = rest("event:/Game/Weapons/AKR/TpsShot");
    EXPECT_GT(rest("event:/Game/Grenades/Explosion"), rifle + 5);
    EXPECT_GT(rest("event:/Game/Bomb/Detonated"), rifle + 8);
}

TEST_F(SoundContentTest, MusicHasAccents) {
    SynthRecipe recipe;
    recipe._rate = 8000;
    SynthTone tone;
    tone._decay = 0.05f;
    tone._notes = "x x x x";
    tone._accents = "1 0.5";
    recipe._length = 1;
    recipe._tones = {tone};
    const std::vector<float> samples = Synthesize(recipe);
    const auto note = [&](size_t number) { return Energy({samples.data() + number * 2000, 1000}); };
    EXPECT_NEAR(note(1) / note(0), 0.25f, 0.05f);
    EXPECT_NEAR(note(2) / note(0), 1, 0.05f);
}

TEST_F(SoundContentTest, TheMenusMusicGoesOnForAMinuteWithoutRepeating) {
    const SoundLayer& theme = Find("event:/Music/Menu")._layers[0];
    SynthRecipe recipe = dynamic_cast<SynthClip&>(*theme._clips[0]).recipe;
    recipe._rate = 8000;
    recipe._wide = false;
    const std::vector<float> samples = Synthesize(recipe);
    EXPECT_TRUE(theme._loop);
    EXPECT_GE(recipe._length, 60);
    // A loop's end runs on into its start.
    float step = 0;
    for (size_t i = 1; i < 800; ++i) step = std::max(step, std::abs(samples[i] - samples[i - 1]));
    EXPECT_LE(std::abs(samples.front() - samples.back()), step);
    // It begins softly, grows until two thirds are over, and comes back to where it began.
    const auto loudness = [&](float share) {
        return LoudestPart({samples.data() + size_t(share * float(samples.size())), 8000 * 4}, 8000, 4);
    };
    EXPECT_GT(loudness(0.77f), loudness(0) + 3);
    EXPECT_NEAR(loudness(0.94f), loudness(0), 3);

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
