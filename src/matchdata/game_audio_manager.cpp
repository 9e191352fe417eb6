#include "matchdata/game_audio_manager.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "engine/base/log.h"
#include "engine/sound/sound.h"

namespace game {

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
            LoggerOf<GameAudioManager>().Info(bank + " already loaded, ignored!");
            continue;
        }
        LoggerOf<GameAudioManager>().Info("Loading " + bank + " ...");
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
        LoggerOf<GameAudioManager>().Info("Unloading " + bank + " ...");
        Sound::UnloadBank(bank);
    }
}

}  // namespace game
