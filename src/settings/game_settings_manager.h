#pragma once

#include "engine/base/event.h"
#include "settings/game_settings.h"
#include "settings/record_manager.h"

namespace game {

// Keeps the game settings. Those who read them act on them.
class GameSettingsManager : public RecordManager<GameSettingsManager, GameSettings> {
public:
    explicit GameSettingsManager(std::shared_ptr<ISettingsStore> store);

    // Raised with the new record, which is current already but not stored yet.
    Event<const std::shared_ptr<GameSettings>&> SettingsChanged;

    // Makes the record itself the current one, which it may be already. Ends when it is stored.
    Routine Save(std::shared_ptr<GameSettings> record);
};

}  // namespace game
