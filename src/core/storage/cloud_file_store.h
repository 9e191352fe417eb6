#pragma once

#include "core/storage/settings_store.h"
#include "engine/base/task.h"

namespace game {

// Settings as files of the signed-in player that the back end keeps: they follow them to their next device.
class CloudFileStore : public ISettingsStore {
public:
    // The task fails when the back end doesn't take the file.
    template <class T>
    Task<> SaveAsync(const std::string& key, const T& value) {
        return WriteText(key, ToJson(value));
    }

protected:
    std::string LoadText(const std::string& key) override;
    // Ends when the back end has answered. A failure is logged.
    Routine SaveText(std::string key, std::string text) override;

private:
    static Task<> WriteText(const std::string& key, const std::string& text);
};

}  // namespace game
