#pragma once

#include "core/storage/settings_store.h"

namespace game {

// Settings in the device's own store.
class PrefsJsonStore : public ISettingsStore {
protected:
    std::string LoadText(const std::string& key) override;
    Routine SaveText(std::string key, std::string text) override;
};

}  // namespace game
