#include "matchdata/game_audio_manager.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/log2.h"
#include "engine/base/log.h"
#include "engine/sound/sound.h"

namespace game {

static void LogInfo(const std::string& text) {
    if (Log2::LogEnabled()) Log2::Log("GameAudioManager", text);
}

void GameAudioManager::OnCreate() {
    GetObject().SurviveSceneLoads();
    parameters = ResourceLoader::Load<GameSoundParameters>(ResourcePaths::GameSoundSettingsPath);
}

void GameAudioManager::PlayOnce(const std::string& path) {
    SoundEvent(path).PlayOnce();
}

void GameAudioManager::Load(const std::vector<std::string>& banks) {
    for (const std::string& bank : banks) {
        if (Sound::IsBankLoaded(bank)) {
            LogInfo(bank + " already loaded, ignored!");
            continue;
        }
        LogInfo("Loading " + bank + " ...");
        try {
            Sound::LoadBank(bank);
        } catch (const BankLoadException&) {
            Log::Unhandled("GameAudioManager", std::current_exception());
        }
    }
    Sound::WaitForBanks();
}

void GameAudioManager::Unload(const std::vector<std::string>& banks) {
    for (const std::string& bank : banks) {
        LogInfo("Unloading " + bank + " ...");
        Sound::UnloadBank(bank);
    }
}

}  // namespace game
