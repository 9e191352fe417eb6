#pragma once

#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace game {

class SoundSettings;

// Sees to it that the right sound banks are loaded: the common ones for as long as the program runs, those of
// the menus or those of play, and what each match brings along. A bank that can't be loaded throws
// BankLoadException.
class SoundLoader : public Component {
public:
    // Loads the banks of the menus, in place of those of play, which are worked out ahead.
    void LoadMenu();
    // Loads the banks of play, in place of those of the menus. Returns when all their sounds are there.
    void LoadGamePlay();
    // Loads what a match needs besides: these banks stay.
    void LoadGame(const std::vector<std::string>& banks);
    // Whether there has been a match since the program started.
    bool IsGameBanksLoaded() const { return isGameLoaded; }

    const Ref<game::SoundSettings>& SoundSettings() const { return settings; }

    void OnCreate() override;

private:
    static void Load(const std::vector<std::string>& banks);
    static void Unload(const std::vector<std::string>& banks);
    // Replaces the loaded banks of menus and play.
    void Exchange(const std::vector<std::string>& banks);

    Ref<game::SoundSettings> settings;
    // The loaded banks of menus or play.
    std::vector<std::string> loaded;
    bool isGameLoaded = false;
};

}  // namespace game
