#include "settings/audio_volume_manager.h"

#include "engine/sound/sound.h"

namespace game {

AudioVolumeManager::AudioVolumeManager(std::shared_ptr<ISettingsStore> store)
    : RecordManager("AudioSettings", std::move(store)) {
    Apply();
}

Routine AudioVolumeManager::Save(std::shared_ptr<AudioSettings> record) {
    SetSettings(record);
    Apply();
    Announce(SettingsChanged, record);
    co_yield Store();
}

void AudioVolumeManager::Apply() const {
    Sound::SetVolume("bus:/", Settings()->MasterVolume);
    Sound::SetVolume("vca:/menu-music", Settings()->MenuMusicVolume);
    Sound::SetVolume("vca:/game-music", Settings()->GameMusicVolume);
}

}  // namespace game
