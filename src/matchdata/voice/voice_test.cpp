#include <gtest/gtest.h>

#include <cmath>

#include "core/assets/template_registry.h"
#include "engine/sound/microphone.h"
#include "engine/sound/sound_engine.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/voice/ring_index.h"
#include "matchdata/voice/voice_avatar.h"
#include "matchdata/voice/voice_manager.h"
#include "room/test_room.h"
#include "settings/audio_settings.h"

namespace game {
namespace {

// Read once, when the process first uses OpenAL.
[[maybe_unused]] const int noDrivers = setenv("ALSOFT_DRIVERS", "none", 1);

// Clients with a microphone into which they hum, in the game's time.
class VoiceTest : public testing::Test {
protected:
    Guest& Join(const std::string& name, Team team) {
        Guest& guest = room.AddConnected(name);
        guest.Do([&](RoomClient& client) {
            client.SetSendRate(15);
            client.SetSerialisationRate(15);
            SoundEngine::Get().isListenedTo = true;
            Microphone::SetInput([hum = 0, last = Time::UnscaledNow()](std::span<float> samples) mutable {
                const float passed = Time::UnscaledNow() - last;
                const int ready = std::min(int(passed * VoiceManager::Frequency), int(samples.size()));
                last += float(ready) / VoiceManager::Frequency;
                for (float& sample : samples.first(size_t(ready)))
                    sample = 0.5f * std::sin(float(++hum) * 0.3f);
                return ready;
            });
            const auto registry = std::make_shared<TemplateRegistry>();
            client.Objects().SetPool(registry);
            VoiceManager::Instance()->Init(*registry);
            std::string& heard = speakers[name];
            VoiceManager::Instance()->PlayerStartedSpeaking.Add(
                [&heard](const RoomPlayer& player) { heard += "+" + player.Nickname() + " "; });
            VoiceManager::Instance()->PlayerStoppedSpeaking.Add(
                [&heard](const RoomPlayer& player) { heard += "-" + player.Nickname() + " "; });
            client.JoinOrCreateRoom("Defuse_1", room.options);
        });
        EXPECT_TRUE(room.Until([&] { return guest.Has("JoinedRoom"); }));
        guest.Do([&](RoomClient& client) {
            PlayerPropertiesExtensions::SetTeam(client.LocalPlayer(), team);
            VoiceManager::Instance()->ApplyAudioSettings({.IsVoiceChatEnabled = true});
        });
        return guest;
    }
    // The least power of a voice that is heard well, of 0.21 in all: a packet that gets lost leaves a gap.
    static constexpr float clear = 0.14f;
    // Mean power of what they hear over so many milliseconds.
    float Loudness(Guest& guest, int milliseconds = 500) {
        double sum = 0;
        size_t count = 1;
        for (int i = 0; i < milliseconds / 16; ++i) {
            room.Frame();
            guest.Do([&](RoomClient&) {
                for (const float sample : SoundEngine::Get().Device()->Heard()) sum += sample * sample;
                count += SoundEngine::Get().Device()->Heard().size();
            });
        }
        return float(std::sqrt(sum / double(count)));
    }
    static void Speak(Guest& guest) {
        guest.Do([](RoomClient&) { VoiceManager::Instance()->StartSpeaking(); });
    }
    static void BeSilent(Guest& guest) {
        guest.Do([](RoomClient&) { VoiceManager::Instance()->StopSpeaking(); });
    }
    static RoomPlayer Find(RoomClient& client, const std::string& name) {
        for (const RoomPlayer& player : client.Players()) {
            if (player.Nickname() == name) return player;
        }
        return nullptr;
    }

    TestRoom room;
    // Who has begun and ended to speak, as each of them knows it.
    std::map<std::string, std::string> speakers;
};

TEST_F(VoiceTest, GoesFromOneClientToTeammates) {
    room.network.SetWeather({.latency = 40, .jitter = 20, .loss = 0.02f});
    Guest& ann = Join("ann", Team::Ct);
    Guest& bob = Join("bob", Team::Ct);
    Guest& eve = Join("eve", Team::Tr);
    room.Run(500);
    EXPECT_EQ(Loudness(bob), 0);
    Speak(ann);
    Speak(ann);
    room.Run(700);
    EXPECT_GT(Loudness(bob), clear);
    EXPECT_EQ(Loudness(eve), 0);
    EXPECT_EQ(Loudness(ann), 0) << "nobody hears themselves";
    EXPECT_EQ(speakers["ann"], "+ann ");
    EXPECT_EQ(speakers["bob"], "+ann ");
    EXPECT_EQ(speakers["eve"], "");
    BeSilent(ann);
    room.Run(1000);
    EXPECT_EQ(Loudness(bob), 0);
    EXPECT_EQ(speakers["bob"], "+ann -ann ");

    // Who changes sides is heard there.
    speakers["bob"].clear();
    Speak(ann);
    room.Run(500);
    ann.Do([](RoomClient& client) {
        PlayerPropertiesExtensions::SetTeam(client.LocalPlayer(), Team::Tr);
        VoiceManager::Instance()->RefreshState();
    });
    room.Run(1000);
    EXPECT_GT(Loudness(eve), clear);
    EXPECT_EQ(Loudness(bob), 0);
    EXPECT_EQ(speakers["bob"], "+ann -ann ");

    eve.Do([](RoomClient& client) { VoiceManager::Instance()->MutePlayer(Find(client, "ann")); });
    room.Run(1000);
    EXPECT_EQ(Loudness(eve), 0);
    EXPECT_EQ(speakers["eve"], "+ann -ann ");
    eve.Do([](RoomClient& client) { VoiceManager::Instance()->UnmutePlayer(Find(client, "ann")); });
    room.Run(1000);
    EXPECT_GT(Loudness(eve), clear);

    ann.Do([](RoomClient&) { VoiceManager::Instance()->ApplyAudioSettings({.IsVoiceChatEnabled = false}); });
    EXPECT_FALSE(ann.Do([](RoomClient&) { return Microphone::IsRecording(); }));
    room.Run(1000);
    EXPECT_EQ(Loudness(eve), 0);
    EXPECT_EQ(speakers["eve"], "+ann -ann +ann -ann ");
}

TEST_F(VoiceTest, IsOffWithoutAMicrophoneAndBeforeIt) {
    Client client;
    Client::Scope scope(client);
    const Ref<VoiceManager>& manager = VoiceManager::Instance();
    EXPECT_FALSE(manager->IsEnabled());
    EXPECT_THROW(manager->RefreshState(), Exception);
    manager->StartSpeaking();
    TemplateRegistry registry;
    manager->Init(registry);
    EXPECT_THROW(manager->Init(registry), Exception);
    manager->RefreshState();
    manager->StartSpeaking();
    EXPECT_TRUE(manager->SpeakingPlayers().empty());
    EXPECT_TRUE(manager->GetSamples().empty());
}

TEST(VoiceSamples, TravelAsWholeNumbers) {
    const std::vector<float> samples{-1, 0.5f, 1, 5, NAN};
    std::vector<uint8_t> data = VoiceAvatar::ToByteArray(samples);
    EXPECT_EQ(data, (std::vector<uint8_t>{0, 0x80, 0, 0x40, 0xff, 0x7f, 0xff, 0x7f, 0, 0}));
    // Others may send an odd number of bytes.
    data.resize(5);
    EXPECT_EQ(VoiceAvatar::ToFloatArray(data), (std::vector<float>{-1, 0.5f}));
}

TEST(VoiceSamples, PlacesGoRound) {
    EXPECT_EQ(RingIndex::Distance(7900, 100, 8000), 200);
    EXPECT_EQ(RingIndex::Distance(5, 5, 8000), 8000);
    EXPECT_EQ(RingIndex::Advance(7900, 100, 8000), 0);
    EXPECT_EQ(RingIndex::StepBack(100, 533, 8000), 7567);
}

}  // namespace
}  // namespace game
