#include <gtest/gtest.h>

#include <functional>

#include "engine/base/client.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_engine.h"
#include "engine/sound/sound_measures.h"

namespace game {
namespace {

// What reaches the ears of somebody in a match, measured: nobody listens to it here.
class SoundMixTest : public testing::Test {
protected:
    SoundMixTest() {
        Random::Seed(1);
        SoundEngine::Get().isListenedTo = true;
        for (const char* bank : {"Common", "Game", "Weapons", "Ambience"}) Sound::LoadBank(bank);
        // Far from where the device limits.
        Sound::SetVolume("bus:/", 0.3f);
    }

    // Plays sounds and returns what the left ear hears, which is as much as the right one of what is straight
    // ahead.
    static std::vector<float> Hear(float seconds, const std::function<void()>& play) {
        std::vector<float> samples;
        play();
        for (float time = 0; time < seconds; time += frame) {
            Loop::Step(frame);
            const std::span<const float> heard = SoundEngine::Get().Device()->Heard();
            for (size_t i = 0; i < heard.size(); i += 2) samples.push_back(heard[i]);
        }
        return samples;
    }
    // The loudness of an event, played some times in turn, since no two of them are the same. So many metres
    // ahead; 0 for one's own.
    static float Loudness(const std::string& path, float metres, float window = 0.4f, float parameter = 0) {
        constexpr int count = 4;
        float power = 0;
        for (int i = 0; i < count; ++i) {
            const std::vector<float> heard = Hear(0.7f, [&] { Play(path, metres, parameter); });
            power += std::pow(10.0f, LoudestPart(heard, rate, window) / 10);
        }
        return Decibels(power / count);
    }
    static void Play(const std::string& path, float metres, float parameter = 0) {
        const SoundEvent event(path);
        if (metres <= 0) return event.PlayOnce({{0, parameter}});
        event.PlayOnceAt({{0, 0, metres}}, {{0, parameter}, {1, 1}});
    }

    static constexpr int rate = 24000;
    static constexpr float frame = 1.0f / 60;

    Client client;
    Client::Scope scope{client};
};

TEST_F(SoundMixTest, ShotsAreSofterTheFartherTheyAre) {
    for (const std::string gun : {"AKR", "MP5", "AWM"}) {
        const std::string path = "event:/Game/Weapons/" + gun;
        const float own = Loudness(path + "/FpsShot", 0);
        float last = Loudness(path + "/TpsShot", 2);
        EXPECT_GT(own, last + 1) << gun;
        for (const float metres : {5.0f, 11.0f, 25.0f, 55.0f}) {
            const float now = Loudness(path + "/TpsShot", metres);
            EXPECT_LT(now, last - 1) << gun << " at " << metres;
            last = now;
        }
        EXPECT_GT(last, own - 24) << gun << " is still heard";
    }
}

// Who comes near is heard, on whatever ground, while others fight.
TEST_F(SoundMixTest, StepsBesideOneAreLouderThanAFightBehindTheNextHouse) {
    const float rifle = Loudness("event:/Game/Weapons/AKR/TpsShot", 20, 0.1f);
    std::vector<float> steps;
    for (int surface = 0; surface < 4; ++surface)
        steps.push_back(Loudness("event:/Game/Player/TpsFootstep", 2, 0.1f, float(surface)));
    const auto [softest, loudest] = std::ranges::minmax(steps);
    EXPECT_GT(softest, rifle + 3);
    EXPECT_LT(loudest - softest, 2) << "no ground gives its people away";
}

TEST_F(SoundMixTest, WhoShootsHearsThatTheyAreHit) {
    const float shot = Loudness("event:/Game/Weapons/AKR/FpsShot", 0, 0.1f);
    for (const char* hit : {"event:/Game/Player/FpsBulletBody", "event:/Game/Player/FpsBulletHead"})
        EXPECT_GT(Loudness(hit, 0, 0.1f), shot - 7.5f) << hit;
}

TEST_F(SoundMixTest, AHallAnswersAndAStreetHardlyDoes) {
    // The second half of a second after a shot.
    const auto answer = [](float metres, float roof) {
        SoundEngine::Get().room.feel = [=](Vector3, Vector3 direction, float most) {
            return direction.y < 0.5f ? metres : roof > 0 ? roof : most;
        };
        Hear(1, [] {});
        const std::vector<float> heard = Hear(0.4f, [] { Play("event:/Game/Weapons/M4/FpsShot", 0); });
        Hear(1, [] {});
        const size_t from = heard.size() / 2;
        return Decibels(Energy({heard.data() + from, heard.size() - from}));
    };
    const float street = answer(5, 0), room = answer(3, 2), hall = answer(8, 3);
    EXPECT_GT(hall, street + 8);
    EXPECT_GT(hall, room + 3);
    // Whatever release of OpenAL makes it.
    EXPECT_NEAR(hall, -6, 3);
}

TEST_F(SoundMixTest, WhatFollowsKeepsItsRhythmWhateverTheFrames) {
    constexpr float rhythm = 0.077f;
    const SoundEvent tick("event:/Game/Common/ClockTick");
    SoundInstance last;
    std::vector<float> samples;
    float due = 0;
    for (float time = 0; time < 1; time += frame) {
        const std::vector<float> heard = Hear(frame, [&] {
            if (time < due) return;
            SoundInstance next = tick.Make();
            next.Follow(last, rhythm);
            next.Start();
            last = next;
            due += rhythm;
        });
        samples.insert(samples.end(), heard.begin(), heard.end());
    }
    std::vector<int> begins;
    for (int i = 0; i < int(samples.size()); ++i) {
        const bool isNext = begins.empty() || i - begins.back() > rate / 25;
        if (isNext && std::abs(samples[size_t(i)]) > 0.01f) begins.push_back(i);
    }
    ASSERT_GT(begins.size(), 10u);
    // The first ones find out how late frames can be.
    for (size_t i = 5; i < begins.size(); ++i)
        EXPECT_NEAR(float(begins[i] - begins[i - 1]) / rate, rhythm, 0.004f);
}

// As often and as far as bots were heard in two minutes of a deathmatch of ten.
TEST_F(SoundMixTest, GunsAreMostOfAFight) {
    struct Sound {
        const char* path;
        int count;
        float metres;
        bool isGun;
    };
    constexpr Sound fight[] = {
        {"event:/Game/Weapons/MP5/FpsShot", 90, 0, true},
        {"event:/Game/Weapons/UMP45/TpsShot", 350, 8, true},
        {"event:/Game/Weapons/AKR12/TpsShot", 270, 16, true},
        {"event:/Game/Player/TpsFootstep", 690, 13, false},
        {"event:/Game/Player/FpsCtFootstep", 90, 0, false},
        {"event:/Game/Impacts/Bullet", 200, 4.6f, false},
        {"event:/Game/Weapons/FlyBy", 210, 0.7f, false},
        {"event:/Game/Player/TpsBulletBody", 94, 8, false},
        {"event:/Game/Common/hitmarker", 23, 0, false},
        {"event:/Game/Weapons/SteelRifle/TpsBoltBack", 170, 12, false},
    };
    float guns = 0, all = 0;
    for (const Sound& sound : fight) {
        const std::vector<float> heard = Hear(0.7f, [&] { Play(sound.path, sound.metres); });
        const float energy = float(sound.count) * Energy(WeighedByEars(heard, rate));
        all += energy;
        if (sound.isGun) guns += energy;
    }
    EXPECT_GT(guns / all, 0.6f);
}

}  // namespace
}  // namespace game
