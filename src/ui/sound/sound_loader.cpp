#include "ui/sound/sound_loader.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "engine/sound/sound.h"
#include "ui/sound/sound_settings.h"

namespace game {

void SoundLoader::OnCreate() {
    settings = ResourceLoader::Load<game::SoundSettings>(ResourcePaths::SoundSettingsPath);
    Load(settings->CommonBanks());
}

void SoundLoader::Load(const std::vector<std::string>& banks) {
    for (const std::string& bank : banks) {
        LoggerOf<SoundLoader>().Info("LoadBank " + bank);
        Sound::LoadBank(bank);
    }
}

void SoundLoader::Unload(const std::vector<std::string>& banks) {
    for (const std::string& bank : banks) {
        LoggerOf<SoundLoader>().Info("UnloadBank " + bank);
        Sound::UnloadBank(bank);
    }
}

void SoundLoader::Exchange(const std::vector<std::string>& banks) {
    // In this order, what they share need not be worked out again.
    Load(banks);
    Unload(std::exchange(loaded, banks));
}

void SoundLoader::LoadMenu() {
    Exchange(settings->MenuBanks());
    // Worked out while the player is in the menu, and kept: no match waits for them.
    for (const std::string& bank : settings->GamePlayBanks()) {
        if (!Sound::IsBankLoaded(bank)) Load({bank});
    }
}

void SoundLoader::LoadGamePlay() {
    Exchange(settings->GamePlayBanks());
    Sound::WaitForBanks();
}

void SoundLoader::LoadGame(const std::vector<std::string>& banks) {
    isGameLoaded = true;
    Load(banks);
}

}  // namespace game
