#include "menu/menu_sounds.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/sound/sound.h"
#include "ui/sound/sound_settings.h"

namespace game {

REGISTER_CLASS(MenuSounds);

void MenuSounds::OnCreate() {
    settings = ResourceLoader::Load<SoundSettings>(ResourcePaths::SoundSettingsPath);
    for (const std::string& bank : settings->CommonBanks()) Sound::LoadBank(bank);
    for (const std::string& bank : settings->MenuBanks()) Sound::LoadBank(bank);
    SoundManager::Instance()->Requested.Add(this, &MenuSounds::Play);

    music = SoundInstance(settings->MenuMusicEvent());
    // The calm half of it.
    music.SetParameter("controller", 1);
    music.Start();
}

void MenuSounds::OnRemoved() {
    music.Stop();
    if (!settings) return;
    for (const std::string& bank : settings->MenuBanks()) Sound::UnloadBank(bank);
    for (const std::string& bank : settings->CommonBanks()) Sound::UnloadBank(bank);
}

void MenuSounds::Play(InterfaceSound sound) {
    const std::string* path = nullptr;
    switch (sound) {
        case InterfaceSound::Click:
            path = &settings->ClickEvent();
            break;
        case InterfaceSound::Close:
            path = &settings->CloseEvent();
            break;
        case InterfaceSound::ClickTab:
            path = &settings->TabClickEvent();
            break;
        case InterfaceSound::ClickSideTab:
            path = &settings->SideTabClickEvent();
            break;
    }
    // A template may ask for a number that no sound has.
    if (!path) return;
    SoundInstance instance(*path);
    instance.Start();
    instance.Release();
}

}  // namespace game
