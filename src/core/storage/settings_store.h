#pragma once

#include <string>

#include "engine/assets/json_record.h"
#include "engine/base/event.h"
#include "engine/objects/routine.h"

namespace game {

// Where the player's settings are kept: one record with stored fields under each key, as JSON text.
class ISettingsStore {
public:
    virtual ~ISettingsStore() = default;

    // Raised with the key when a record couldn't be stored. It has been logged; the old record is still the
    // stored one.
    Event<const std::string&> SaveFailed;

    // The stored record, or the default when there is none. FormatException when the stored text is damaged.
    template <class T>
    T Load(const std::string& key, const T& defaultValue) {
        const std::string text = LoadText(key);
        return text.empty() ? defaultValue : FromJson<T>(text);
    }

    // Stores the record once somebody runs the routine; nobody has to wait for it.
    template <class T>
    Routine Save(const std::string& key, const T& value) {
        return SaveText(key, ToJson(value));
    }

protected:
    // Empty when there is none.
    virtual std::string LoadText(const std::string& key) = 0;
    virtual Routine SaveText(std::string key, std::string text) = 0;
};

}  // namespace game
