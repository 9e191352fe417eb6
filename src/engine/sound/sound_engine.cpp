#include "engine/sound/sound_engine.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/sound/sound.h"

namespace game {

// How often one sound with a place can be heard from one frame.
static constexpr int mostAtOnce = 2;
// The volume of everything: a match is as loud as phones want it (-18 LUFS). Where two shots meet, the device
// limits.
static constexpr float headroom = 1.35f;
// Seconds that sounds need to be as loud again as before they yielded.
static constexpr float comeback = 0.2f;

SoundEngine::SoundEngine() {
    // After everything has moved.
    Loop::Add(FramePhase::Draw, [this] { Update(); });
}

SoundEngine& SoundEngine::Get() {
    static constinit ClientLocal<SoundEngine> engine;
    return *engine;
}

const std::shared_ptr<SoundDevice>& SoundEngine::Device() {
    if (!device) device = std::make_shared<SoundDevice>(speakers, recording, isListenedTo);
    return device;
}

void SoundEngine::Play(const std::shared_ptr<SoundVoice>& voice) {
    voice->Start(Device());
    if (std::find(playing.begin(), playing.end(), voice) == playing.end()) playing.push_back(voice);
    Started(voice);
    // Pellets and the corners of what falls strike together: more of them are only louder. The nearest count.
    if (!voice->Place() || voice->Data().Lasts()) return;
    std::vector<std::shared_ptr<SoundVoice>>& same = begun[&voice->Data()];
    same.push_back(voice);
    if (int(same.size()) <= mostAtOnce) return;
    const auto farthest =
        std::ranges::max_element(same, {}, [this](const std::shared_ptr<SoundVoice>& other) {
            return Vector3::Distance(other->Place()->position, ears.position);
        });
    (*farthest)->Stop();
    same.erase(farthest);
}

bool SoundEngine::MakeRoom(const SoundVoice& newest, float loudness) {
    SoundVoice* quietest = nullptr;
    for (const std::shared_ptr<SoundVoice>& voice : playing) {
        const float other = voice->Loudness();
        if (voice.get() == &newest || other <= 0 || other >= loudness) continue;
        quietest = voice.get();
        loudness = other;
    }
    if (quietest) quietest->Cut();
    return quietest != nullptr;
}

void SoundEngine::OpenAgain() {
    device = nullptr;
    for (const std::shared_ptr<SoundVoice>& voice : playing) {
        if (voice->Data().Lasts() && voice->IsPlaying()) {
            voice->Start(Device());
        } else {
            voice->Cut();
        }
    }
}

float SoundEngine::Hearing() const {
    const float deaf = deafFor / wasDeafFor;
    return 1 - 0.85f * std::sqrt(deaf);
}

void SoundEngine::Update() {
    begun.clear();
    if (!device) return;
    const float seconds = Time::UnscaledDelta();
    deafFor = std::max(0.0f, deafFor - seconds);
    // Sounds that yield are gone at once, and come back slowly enough not to be noticed.
    wayFor = std::max(0.0f, wayFor - seconds);
    yielding = wayFor > 0 ? 1 : std::max(0.0f, yielding - seconds / comeback);
    sinceLook += seconds;
    if (sinceLook > 1) {
        sinceLook = 0;
        // Headphones were pulled out, say.
        if (device->IsGone()) OpenAgain();
    }
    Device()->Use();
    // All that changes in a frame reaches the device at once.
    alDeferUpdatesSOFT();
    const float face[] = {ears.forward.x, ears.forward.y, -ears.forward.z, ears.up.x, ears.up.y, -ears.up.z};
    alListenerfv(AL_ORIENTATION, face);
    alListener3f(AL_POSITION, ears.position.x, ears.position.y, -ears.position.z);
    alListener3f(AL_VELOCITY, ears.velocity.x, ears.velocity.y, -ears.velocity.z);
    alListenerf(AL_GAIN, headroom * Sound::Gain("bus:/"));
    room.Update(ears.position, *device);
    for (const std::shared_ptr<SoundVoice>& voice : playing) {
        voice->Update(seconds, *this);
    }
    alProcessUpdatesSOFT();
    std::erase_if(playing, [](const std::shared_ptr<SoundVoice>& voice) { return voice->IsOver(); });
    device->Advance(seconds);
}

}  // namespace game
