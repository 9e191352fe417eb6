#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/sound/microphone.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_engine.h"
#include "engine/sound/sound_listener.h"
#include "engine/sound/sound_source.h"

namespace game {
namespace {

// Read once, when the process first uses OpenAL.
[[maybe_unused]] const int noDrivers = setenv("ALSOFT_DRIVERS", "none", 1);

// Sounds by the frame, heard through the silent device. Clips are plain tones of different pitches and
// lengths.
class SoundTest : public testing::Test {
protected:
    SoundTest() {
        Write("Tones/Short.json",
              R"({"SynthClip": {"_length": 0.2, "_tones": [{"_pitch": 400, "_hold": 1}]}})");
        Write("Tones/Loop.json",
              R"({"SynthClip": {"_length": 0.5, "_loop": true, "_tones": [{"_pitch": 400, "_hold": 0.5}]}})");
        Write("Tones/Click.json",
              R"({"SynthClip": {"_length": 0.1, "_tones": [{"_pitch": 3000, "_hold": 1}]}})");
        Write("Tones/Tick.json",
              R"({"SynthClip": {"_length": 0.02, "_tones": [{"_pitch": 3000, "_hold": 1}]}})");
        Write("Sounds/Banks/Common.json", R"({"SoundBank": {"_events": [
            {"_path": "event:/Shot", "_parameters": [{"_name": "team_enemy"}, {"_name": "critical_ammo"}], "_far": 10, "_layers": [
                {"_clips": ["Tones/Short"]},
                {"_clips": ["Tones/Click"], "_when": [{"_parameter": "critical_ammo", "_from": 1}]}]},
            {"_path": "event:/Whisper", "_volume": 0.0001, "_layers": [{"_clips": ["Tones/Short"]}]},
            {"_path": "event:/Echo", "_layers": [{"_clips": ["Tones/Short"], "_volume": 0.1}, {"_clips": ["Tones/Short"]}]},
            {"_path": "event:/Blast", "_far": 1000, "_layers": [
                {"_clips": ["Tones/Short"], "_distance": [[10, 0], [20, 1]]}]},
            {"_path": "event:/Wind", "_yields": [[0, 0.5]], "_layers": [{"_clips": ["Tones/Loop"], "_loop": true}]},
            {"_path": "event:/OwnShot", "_volume": 0.5, "_leads": 0.15, "_layers": [{"_clips": ["Tones/Tick"]}]},
            {"_path": "event:/Tap", "_layers": [{"_clips": ["Tones/Tick"]}, {"_clips": ["Tones/Click"], "_volume": 0.1, "_delay": 0.4}]},
            {"_path": "event:/Radio", "_far": 10, "_layers": [{"_clips": ["Tones/Loop"], "_loop": true}]},
            {"_path": "event:/Music", "_parameters": [{"_name": "controller"}], "_group": "vca:/menu-music", "_layers": [
                {"_clips": ["Tones/Loop"], "_loop": true, "_fade": 0.1, "_when": [{"_parameter": "controller", "_to": 1}]}]}
        ]}})");
        Write("Sounds/Banks/Menu.json", R"({"SoundBank": {"_events": [{"_path": "event:/Menu"}]}})");
        Assets::SetFolder(folder.string());
        SoundEngine::Get().isListenedTo = true;
        Sound::LoadBank("Common");
    }
    ~SoundTest() override { std::filesystem::remove_all(folder); }
    void Write(const char* name, const char* text) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }
    static void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) Loop::Step(1.0f / 60);
    }
    // Mean power of what was heard in the last frame: both ears, or one of them.
    static float Loudness(int ear = -1) {
        float sum = 0;
        const std::span<const float> heard = SoundEngine::Get().Device()->Heard();
        for (size_t i = 0; i < heard.size(); ++i) {
            if (ear < 0 || int(i % 2) == ear) sum += heard[i] * heard[i];
        }
        return std::sqrt(sum / float(heard.size() + 1));
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("sound-test-" + std::to_string(getpid()));
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(SoundTest, OneShotsOutliveTheirRelease) {
    // Far from where the device limits.
    Sound::SetVolume("bus:/", 0.4f);
    const SoundEvent shot("event:/Shot");
    EXPECT_NEAR(shot.Length(), 200, 1);
    SoundInstance first = shot.Make();
    first.Start();
    first.Release();
    Step(3);
    const float one = Loudness();
    EXPECT_GT(one, 0.05f);
    // Overlapping freely, and steered after the release.
    SoundInstance second("event:/Shot");
    second.Start();
    Step(3);
    EXPECT_GT(Loudness(), one * 1.2f);
    Step(20);
    EXPECT_FALSE(first.IsPlaying());
    EXPECT_EQ(Loudness(), 0);
    first.Start();
    first.SetParameter(0, 1);
    Step();
    EXPECT_FALSE(first.IsPlaying()) << "released";

    SoundInstance third("event:/Shot");
    third.Start();
    third.Release();
    Step(10);
    third.SetParameter("critical_ammo", 1);
    Step(5);
    EXPECT_GT(Loudness(), 0.05f) << "the click goes on when the shot has ended";
    Step(10);
    second.Start();
    Step(2);
    EXPECT_TRUE(second.IsPlaying()) << "again";
    second.Stop();
    Step(4);
    EXPECT_EQ(Loudness(), 0);
}

TEST_F(SoundTest, AParameterEndsWhatLastsLong) {
    SoundInstance music("event:/Music");
    EXPECT_EQ(SoundEvent("event:/Music").Length(), 0);
    music.Start();
    Step(120);
    EXPECT_GT(Loudness(), 0.05f) << "it goes round and round";
    music.SetParameter("controller", 2);
    music.Release();
    Step(4);
    EXPECT_GT(Loudness(), 0.01f) << "it fades";
    Step(5);
    EXPECT_FALSE(music.IsPlaying());
    EXPECT_EQ(Loudness(), 0);
}

// A clip that another thread works out.
class SlowClip : public SoundClip {
public:
    bool isMade = false;

    bool IsBeingMade() const override { return !isMade; }
    void Finish() override {
        EXPECT_TRUE(isMade) << "nobody waits for music";
        if (Length() == 0) Take(std::vector<float>(8000, 0.5f), 1, 8000);
    }
};

TEST_F(SoundTest, MusicBeginsWhenItsStrandsAreThere) {
    const Ref<SlowClip> slow = MakeRef<SlowClip>();
    const auto music =
        std::make_shared<SoundEventData>(*SoundEngine::Get().banks["Common"].bank->_events.back());
    music->_layers[0]._when.clear();
    music->_layers.push_back(music->_layers[0]);
    music->_layers[1]._clips = {slow};
    const auto voice = std::make_shared<SoundVoice>(music);
    SoundEngine::Get().Play(voice);
    Step(10);
    EXPECT_TRUE(voice->IsPlaying());
    EXPECT_EQ(Loudness(), 0);
    slow->isMade = true;
    Step(10);
    EXPECT_GT(Loudness(), 0.05f);
}

TEST_F(SoundTest, PlacesDecideOnEarAndLoudness) {
    const Ref<Object> camera = Object::Make("camera");
    camera->Add<SoundListener>();
    const auto hear = [&](Vector3 place) {
        SoundInstance shot("event:/Shot");
        shot.SetPlace({place});
        shot.Start();
        Step(4);
        const std::pair<float, float> ears(Loudness(0), Loudness(1));
        shot.Stop();
        Step(4);
        return ears;
    };
    const auto [farLeft, farRight] = hear({6, 0, 0});
    const auto [left, right] = hear({3, 0, 0});
    EXPECT_GT(right, left * 1.5f);
    EXPECT_GT(right, farRight * 1.5f);
    EXPECT_EQ(hear({10, 0, 0}).second, 0);
    camera->SetAngles({0, 180, 0});
    const auto [turnedLeft, turnedRight] = hear({3, 0, 0});
    EXPECT_GT(turnedLeft, turnedRight * 1.5f);
}

TEST_F(SoundTest, PelletsDontAddUpAndWallsMuffle) {
    // Far from where the device limits.
    Sound::SetVolume("bus:/", 0.4f);
    const auto hear = [](int count) {
        for (int i = 0; i < count; ++i) SoundEvent("event:/Shot").PlayOnceAt({{0, 0, 2}});
        Step(4);
        const float loudness = Loudness();
        Step(20);
        return loudness;
    };
    const float one = hear(1);
    const float two = hear(2);
    EXPECT_GT(two, one * 1.5f);
    EXPECT_NEAR(hear(9), two, two / 20);

    Sound::SetWalls([](Vector3 sound, Vector3 ears) { return sound.z > ears.z + 1; });
    const float behind = hear(1);
    EXPECT_LT(behind, one * 0.7f);
    EXPECT_GT(behind, one * 0.5f);
}

TEST_F(SoundTest, AWallIsHeardAlsoByWhoWalksBehindIt) {
    bool isBehindWall = false;
    Sound::SetWalls([&](Vector3, Vector3) { return isBehindWall; });
    SoundInstance radio("event:/Radio");
    radio.SetPlace({{0, 0, 2}});
    radio.Start();
    Step(10);
    const float before = Loudness();
    isBehindWall = true;
    Step(20);
    EXPECT_NEAR(Loudness(), before * 0.63f, before * 0.1f);
    isBehindWall = false;
    Step(20);
    EXPECT_NEAR(Loudness(), before, before * 0.1f);
}

TEST_F(SoundTest, WhatFollowsIsLateOnlyWhenItsTurnIsStillToCome) {
    // Frames until the second of two taps is heard, which begins so many frames after the first.
    const auto wait = [](int frames, float apart) {
        SoundInstance first("event:/Tap"), second("event:/Tap");
        first.Start();
        Step(frames);
        second.Follow(first, apart);
        second.Start();
        int count = 0;
        do Step();
        while (Loudness() < 0.2f && ++count < 10);
        Step(60);
        return count;
    };
    EXPECT_EQ(wait(6, 0.15f), 3);
    // What falls to the ground after the first is no reason to wait.
    EXPECT_EQ(wait(28, 0.45f), 0);
}

// The last sound for which there is room may find it for its quiet strand alone.
TEST_F(SoundTest, ASoundTakesNoRoomFromItself) {
    SoundEvent("event:/Wind").PlayOnce();
    for (int i = 0; i < 400; ++i) SoundEvent("event:/Echo").PlayOnce();
    Step(2);
    EXPECT_GT(Loudness(), 0.05f);
}

TEST_F(SoundTest, TheQuietestEndsForWhatIsLouder) {
    for (int i = 0; i < 400; ++i) SoundEvent("event:/Whisper").PlayOnce();
    Step(2);
    EXPECT_LT(Loudness(), 0.05f);
    SoundEvent("event:/Shot").PlayOnce();
    Step(2);
    EXPECT_GT(Loudness(), 0.2f);
}

TEST_F(SoundTest, LayersMayBeHeardOnlyFromAfar) {
    const auto hear = [&](Vector3 place) {
        SoundInstance blast("event:/Blast");
        blast.SetPlace({place});
        blast.Start();
        Step(4);
        const float loudness = Loudness();
        blast.Stop();
        Step(4);
        return loudness;
    };
    EXPECT_EQ(hear({0, 0, 9}), 0);
    EXPECT_GT(hear({0, 0, 30}), 0.02f);
}

TEST_F(SoundTest, VolumesCountAtOnceAndForBanksThatComeLater) {
    Sound::SetVolume("vca:/menu-music", 0);
    Sound::SetVolume("vca:/nothing", 0.5f);
    EXPECT_EQ(Sound::Volume("vca:/nothing"), 0.5f);
    EXPECT_EQ(Sound::Volume("bus:/"), 1);
    SoundInstance music("event:/Music");
    music.Start();
    Step(5);
    EXPECT_EQ(Loudness(), 0);
    Sound::SetVolume("vca:/menu-music", 1);
    Step(5);
    const float full = Loudness();
    EXPECT_GT(full, 0.05f);
    Sound::SetVolume("bus:/", 0.5f);
    Step(5);
    // Half as loud to ears.
    EXPECT_NEAR(Loudness(), full * 0.32f, full / 16);
}

TEST_F(SoundTest, OthersMakeWayForOnesOwnShots) {
    // Far from where the device limits.
    Sound::SetVolume("bus:/", 0.4f);
    SoundInstance wind("event:/Wind");
    wind.Start();
    Step(10);
    const float before = Loudness();
    SoundEvent("event:/OwnShot").PlayOnce();
    Step(6);
    EXPECT_NEAR(Loudness(), before / 2, before / 20);
    Step(20);
    EXPECT_NEAR(Loudness(), before, before / 20);
}

TEST_F(SoundTest, BanksAreCountedByName) {
    EXPECT_THROW(SoundEvent("event:/Menu"), EventNotFoundException);
    Sound::LoadBank("Menu");
    Sound::LoadBank("Menu");
    const SoundEvent kept("event:/Menu");
    Sound::UnloadBank("Menu");
    EXPECT_TRUE(Sound::IsBankLoaded("Menu"));
    Sound::UnloadBank("Menu");
    EXPECT_FALSE(Sound::IsBankLoaded("Menu"));
    Sound::UnloadBank("Menu");
    EXPECT_THROW(SoundEvent("event:/Menu"), EventNotFoundException);
    kept.Make().Start();
    EXPECT_THROW(Sound::LoadBank("Missing"), BankLoadException);
    EXPECT_THROW(Sound::LoadBank(""), BankLoadException);
    Sound::WaitForBanks();
}

TEST_F(SoundTest, WhatThreadsHaveWorkedOutIsOnTheDeviceBeforeItIsPlayed) {
    Sound::UnloadBank("Common");
    Sound::UseSpeakers();
    Sound::LoadBank("Common");
    client.WaitForWorkers();
    while (Sound::Upload()) Step();
    for (const char* tone : {"Tones/Short", "Tones/Loop"})
        EXPECT_TRUE(Assets::Load<SoundClip>(tone)->IsOn(*SoundEngine::Get().Device())) << tone;
}

TEST_F(SoundTest, UnsetAndUnknownThingsAreHarmless) {
    const SoundEvent none;
    EXPECT_FALSE(none);
    EXPECT_EQ(none.Length(), 0);
    EXPECT_EQ(none.ParameterIndex("wind"), 0);
    SoundInstance empty = none.Make();
    empty.SetPlace({});
    empty.Start();
    empty.SetParameter("wind", 1);
    empty.Stop();
    empty.Release();
    EXPECT_FALSE(empty.IsPlaying());

    const SoundEvent shot("event:/Shot");
    EXPECT_EQ(shot.ParameterIndex("critical_ammo"), 1);
    EXPECT_EQ(shot.ParameterIndex("wind"), 0);
    SoundInstance instance = shot.Make();
    instance.SetParameter("wind", 1);
    instance.SetParameter(7, 1);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(SoundTest, WithoutADeviceThereIsOneWarning) {
    Sound::UseSpeakers();
    SoundInstance("event:/Shot").Start();
    SoundInstance("event:/Shot").Start();
    Step(3);
    EXPECT_EQ(log.Count("warning [Sound]"), 1);
    EXPECT_GT(Loudness(), 0.01f) << "it plays in silence";
}

TEST_F(SoundTest, NothingIsClippedInARecording) {
    Sound::Record((folder / "heard.wav").string());
    for (int i = 0; i < 8; ++i) SoundInstance("event:/Shot").Start();
    float highest = 0;
    for (int frame = 0; frame < 12; ++frame) {
        Step();
        for (const float sample : SoundEngine::Get().Device()->Heard())
            highest = std::max(highest, std::abs(sample));
    }
    EXPECT_GT(highest, 0.9f);
    EXPECT_LT(highest, 1.001f);
}

TEST_F(SoundTest, LongSoundsAreKeptForTheNextStart) {
    Write("Tones/Music.json", R"({"SynthClip": {"_length": 5, "_rate": 8000, "_tones": [{"_hold": 5}]}})");
    const std::string kept = (folder / "kept").string();
    std::filesystem::create_directories(kept);
    const auto start = [&] {
        Client next;
        const Client::Scope inNext(next);
        Assets::SetFolder(folder.string());
        Files::SetTemporaryFolder(kept);
        const Ref<SoundClip> music = Assets::Load<SoundClip>("Tones/Music");
        music->Finish();
        std::vector<float> samples(size_t(music->Length()));
        music->Read(samples, 0);
        return samples;
    };
    const std::vector<float> made = start();
    EXPECT_EQ(made.size(), 40000u);
    const auto asMade = testing::Pointwise(testing::FloatNear(0.0001f), made);
    const std::filesystem::directory_iterator file(kept);
    ASSERT_NE(file, std::filesystem::directory_iterator());
    const auto written = std::filesystem::last_write_time(file->path());
    EXPECT_THAT(start(), asMade);
    EXPECT_EQ(std::filesystem::last_write_time(file->path()), written) << "it was read";
    // A damaged one is worked out anew.
    std::filesystem::resize_file(file->path(), 1000 * sizeof(float));
    EXPECT_THAT(start(), asMade);
}

TEST_F(SoundTest, ARateOutOfRangeChangesNoPitch) {
    Write("Tones/Coarse.json", R"({"SynthClip": {"_length": 0.5, "_rate": 2000, "_tones": [{}]}})");
    Assets::SetFolder(folder.string());
    const Ref<SoundClip> clip = Assets::Load<SoundClip>("Tones/Coarse");
    clip->Finish();
    EXPECT_EQ(float(clip->Length()) / float(clip->Rate()), 0.5f);
}

TEST_F(SoundTest, ASourcePlaysAClipThatIsWrittenMeanwhile) {
    const Ref<SoundClip> clip = SoundClip::Make("Voice", 8000, 1, 8000);
    const Ref<SoundSource> source = Object::MakeWith<SoundSource>("voice");
    source->SetClip(clip);
    source->SetLooping(true);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    Step(30);
    EXPECT_NEAR(source->Position(), 4000, 300);
    EXPECT_EQ(Loudness(), 0);
    std::vector<float> tone(1600);
    for (size_t i = 0; i < tone.size(); ++i) tone[i] = std::sin(float(i) * 0.5f);
    clip->Write(tone, 4800);
    Step(12);
    EXPECT_GT(Loudness(), 0.2f);
    Step(30);
    EXPECT_LT(source->Position(), 4000) << "round and round";
    source->SetPosition(7000);
    EXPECT_NEAR(source->Position(), 7000, 10);
    source->Stop();
    source->SetPosition(0);
    Step();
    EXPECT_EQ(source->Position(), 0);
    EXPECT_FALSE(source->IsPlaying());

    // Past the end it goes on at the start.
    std::vector<float> read(3);
    clip->Write(std::vector<float>{1, 2, 3}, 7999);
    clip->Write(std::vector<float>{4}, 0);
    clip->Read(read, 7999);
    EXPECT_EQ(read, (std::vector<float>{1, 4, 0}));

    source->SetLooping(false);
    source->SetPosition(7000);
    source->Play();
    Step(15);
    EXPECT_FALSE(source->IsPlaying()) << "played to its end";
    source->Play();
    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, TheMicrophoneRecordsRoundAndRound) {
    int ready = 0;
    float next = 0;
    Microphone::SetInput([&](std::span<float> samples) {
        const int count = std::min(ready, int(samples.size()));
        for (int i = 0; i < count; ++i) samples[i] = next++;
        ready -= count;
        return count;
    });
    EXPECT_FALSE(Microphone::IsRecording());
    const Ref<SoundClip> clip = Microphone::Start(1, 8000);
    EXPECT_EQ(clip->Channels(), 1);
    EXPECT_EQ(clip->Length(), 8000);
    ready = 7999;
    EXPECT_EQ(Microphone::Position(), 7999);
    ready = 3;
    Step();
    EXPECT_EQ(Microphone::Position(), 2);
    std::vector<float> read(4);
    clip->Read(read, 7999);
    EXPECT_EQ(read, (std::vector<float>{7999, 8000, 8001, 2}));
    Microphone::Stop();
    EXPECT_FALSE(Microphone::IsRecording());
}

// The banks of the game: nothing in them may point nowhere.
TEST(SoundBanks, EveryEventHasItsClipsAndParameters) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    std::set<std::string> paths;
    for (const Ref<SoundBank>& bank : Assets::LoadAll<SoundBank>("Sounds/Banks")) {
        for (const auto& event : bank->_events) {
            EXPECT_TRUE(paths.insert(event->_path).second) << event->_path << " is there twice";
            EXPECT_FALSE(event->_layers.empty()) << event->_path;
            for (const SoundLayer& layer : event->_layers) {
                EXPECT_FALSE(layer._clips.empty()) << event->_path;
                for (const Ref<SoundClip>& clip : layer._clips) EXPECT_TRUE(clip) << event->_path;
                for (const SoundCondition& condition : layer._when)
                    EXPECT_GE(condition.parameter, 0) << event->_path;
                for (const SoundControl& control : layer._volumes)
                    EXPECT_GE(control.parameter, 0) << event->_path;
                for (const SoundControl& control : layer._pitches)
                    EXPECT_GE(control.parameter, 0) << event->_path;
            }
        }
    }
    EXPECT_TRUE(paths.contains("event:/Game/Common/hitmarker"));
    EXPECT_EQ(log.Text(), "");
}

}  // namespace
}  // namespace game
