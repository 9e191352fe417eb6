#include "engine/sound/sound.h"

#include <chrono>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/sound/sound_engine.h"

namespace game {

BankLoadException::BankLoadException(std::string_view bank)
    : Exception("The sound bank '" + std::string(bank) + "' can't be loaded") {}

namespace {

template <class F>
void EachClip(const SoundBank& bank, F&& visit) {
    for (const auto& event : bank._events) {
        for (const SoundLayer& layer : event->_layers) {
            for (const Ref<SoundClip>& clip : layer._clips) {
                if (clip) visit(*clip);
            }
        }
    }
}

}  // namespace

void Sound::UseSpeakers() {
    SoundEngine::Get().speakers = true;
}

void Sound::Record(std::string file) {
    SoundEngine::Get().recording = std::move(file);
}

void Sound::Pause(bool paused) {
    SoundEngine::Get().Pause(paused);
}

void Sound::LoadBank(std::string_view name) {
    SoundEngine& engine = SoundEngine::Get();
    const auto loaded = engine.banks.find(name);
    if (loaded != engine.banks.end()) {
        ++loaded->second.loads;
        return;
    }
    const Ref<SoundBank> bank = Assets::Load<SoundBank>("Sounds/Banks/" + std::string(name));
    if (!bank) throw BankLoadException(name);
    engine.banks[std::string(name)] = {bank, 1};
    // In silence only what is played is worked out.
    if (!engine.speakers) return;

    std::vector<std::function<void()>> work;
    EachClip(*bank, [&](SoundClip& clip) {
        if (auto preparation = clip.Preparation()) work.push_back(std::move(preparation));
    });
    if (work.empty()) return;
    Client::Current().RunWorker([work = std::move(work)] {
        for (const auto& preparation : work) preparation();
    });
}

void Sound::UnloadBank(std::string_view name) {
    SoundEngine& engine = SoundEngine::Get();
    const auto loaded = engine.banks.find(name);
    if (loaded != engine.banks.end() && --loaded->second.loads == 0) engine.banks.erase(loaded);
}

bool Sound::IsBankLoaded(std::string_view name) {
    const SoundEngine& engine = SoundEngine::Get();
    return engine.banks.find(name) != engine.banks.end();
}

void Sound::WaitForBanks() {
    SoundEngine& engine = SoundEngine::Get();
    if (!engine.speakers) return;
    for (const auto& [name, bank] : engine.banks) {
        EachClip(*bank.bank, [&engine](SoundClip& clip) { clip.Upload(engine.Device()); });
    }
}

bool Sound::Upload() {
    SoundEngine& engine = SoundEngine::Get();
    if (!engine.speakers) return false;
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + std::chrono::milliseconds(5);
    bool isLate = false;
    for (const auto& [name, bank] : engine.banks) {
        EachClip(*bank.bank, [&](SoundClip& clip) {
            if (clip.IsBeingMade() || clip.IsOn(*engine.Device())) return;
            isLate = isLate || steady_clock::now() >= end;
            if (!isLate) clip.Upload(engine.Device());
        });
    }
    return isLate;
}

float Sound::Volume(std::string_view path) {
    const SoundEngine& engine = SoundEngine::Get();
    const auto found = engine.volumes.find(path);
    return found == engine.volumes.end() ? 1 : found->second;
}

float Sound::Gain(std::string_view path) {
    // Ears take 10 dB less for half as loud.
    return std::pow(Volume(path), 1.66f);
}

void Sound::SetVolume(std::string_view path, float volume) {
    SoundEngine::Get().volumes[std::string(path)] = volume;
}

void Sound::SetEars(const SoundPlace& place) {
    SoundEngine::Get().ears = place;
}

void Sound::Deafen(float seconds) {
    SoundEngine& engine = SoundEngine::Get();
    if (seconds <= engine.deafFor) return;
    engine.deafFor = engine.wasDeafFor = seconds;
}

void Sound::SetRoom(SoundRoom::Feeler feel) {
    SoundEngine::Get().room.feel = std::move(feel);
}

void Sound::SetWalls(std::function<bool(Vector3 sound, Vector3 ears)> isBehindWall) {
    SoundEngine::Get().isBehindWall = std::move(isBehindWall);
}

}  // namespace game
