#include "settings/settings_manager.h"

#include "settings/audio_volume_manager.h"
#include "settings/controls_settings_manager.h"
#include "settings/game_settings_manager.h"
#include "settings/video_settings_manager.h"

namespace game {

static constinit ClientLocal<bool> initialized;

void SettingsManager::Init(const std::shared_ptr<ISettingsStore>& store) {
    VideoSettingsManager::Init(store);
    ControlsSettingsManager::Init(store);
    AudioVolumeManager::Init(store);
    GameSettingsManager::Init(store);
    *initialized = true;
}

void SettingsManager::Init() {
    Init(std::make_shared<PrefsJsonStore>());
}

void SettingsManager::EnsureInitialized() {
    if (!Initialized()) Init();
}

bool SettingsManager::Initialized() {
    return *initialized;
}

}  // namespace game
