#include "settings/game_settings_manager.h"

namespace game {

GameSettingsManager::GameSettingsManager(std::shared_ptr<ISettingsStore> store)
    : RecordManager("GameSettings", std::move(store)) {}

Routine GameSettingsManager::Save(std::shared_ptr<GameSettings> record) {
    SetSettings(record);
    Announce(SettingsChanged, record);
    co_yield Store();
}

}  // namespace game
