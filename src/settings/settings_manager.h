#pragma once

#include <memory>

namespace game {

class ISettingsStore;

// Puts the managers of all settings on one store: the player's files once they are signed in, the device's
// own otherwise.
class SettingsManager {
public:
    // Makes new managers; the old ones go with their listeners. ArgumentNullException "fileStorage" without a
    // store.
    static void Init(const std::shared_ptr<ISettingsStore>& store);
    static void Init();
    // Makes the managers unless there are some: a choice of store stays as it is.
    static void EnsureInitialized();
    static bool Initialized();
};

}  // namespace game
