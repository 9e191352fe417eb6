#include "engine/sound/sound_event.h"

#include <algorithm>

#include "engine/sound/sound_engine.h"

namespace game {

EventNotFoundException::EventNotFoundException(std::string_view path)
    : Exception("No loaded bank has the sound event '" + std::string(path) + "'") {}

SoundEvent::SoundEvent(std::string_view path) {
    for (const auto& [name, bank] : SoundEngine::Get().banks) {
        for (const std::shared_ptr<SoundEventData>& event : bank.bank->_events) {
            if (event->_path != path) continue;
            data = event;
            return;
        }
    }
    throw EventNotFoundException(path);
}

int SoundEvent::Length() const {
    float longest = 0;
    if (!data || data->Lasts()) return 0;
    for (const SoundLayer& layer : data->_layers) {
        for (const Ref<SoundClip>& clip : layer._clips) {
            if (!clip) continue;
            longest = std::max(longest, layer._delay + clip->Seconds() / layer._pitch);
        }
    }
    return int(longest * 1000 + 0.5f);
}

int SoundEvent::ParameterIndex(std::string_view name) const {
    return data ? std::max(0, data->Find(name)) : 0;
}

SoundInstance SoundEvent::Make() const {
    SoundInstance instance;
    if (data) instance.voice = std::make_shared<SoundVoice>(data);
    return instance;
}

static void Play(SoundInstance instance, std::initializer_list<SoundEvent::Setting> settings) {
    for (const SoundEvent::Setting& setting : settings)
        instance.SetParameter(setting.parameter, setting.value);
    instance.Start();
    instance.Release();
}

void SoundEvent::PlayOnce(std::initializer_list<Setting> settings) const {
    Play(Make(), settings);
}

void SoundEvent::PlayOnceAt(const SoundPlace& place, std::initializer_list<Setting> settings) const {
    SoundInstance instance = Make();
    instance.SetPlace(place);
    Play(std::move(instance), settings);
}

void SoundInstance::Start() {
    if (voice && !released) SoundEngine::Get().Play(voice);
}

void SoundInstance::Stop() {
    if (voice) voice->Stop();
}

bool SoundInstance::IsPlaying() const {
    return voice && voice->IsPlaying();
}

void SoundInstance::Follow(const SoundInstance& other, float seconds) {
    if (voice) voice->Follow(other.voice, seconds);
}

void SoundInstance::SetParameter(int index, float value) {
    if (voice) voice->SetParameter(index, value);
}

void SoundInstance::SetParameter(std::string_view name, float value) {
    if (voice) voice->SetParameter(name, value);
}

void SoundInstance::SetPlace(const SoundPlace& place) {
    if (voice) voice->SetPlace(place);
}

}  // namespace game
