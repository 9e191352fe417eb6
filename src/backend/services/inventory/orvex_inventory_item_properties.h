#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>

#include "engine/base/mutex.h"

namespace game {

using OrvexInventoryItemProperty = std::variant<int32_t, float, std::string, bool>;

// What tells one item from others of its kind: its counters, its stickers. The game may change them; the
// changes are pending until the inventory service sends them. Any thread.
class OrvexInventoryItemProperties {
public:
    using Map = std::map<std::string, OrvexInventoryItemProperty>;

    OrvexInventoryItemProperties() = default;
    explicit OrvexInventoryItemProperties(Map received) : properties(std::move(received)) {}

    // The pending change, else what the back end knows. One of another type counts as absent.
    int32_t GetIntProperty(const std::string& key, int32_t defaultValue) const;
    float GetFloatProperty(const std::string& key, float defaultValue) const;
    std::string GetStringProperty(const std::string& key, const std::string& defaultValue) const;
    bool GetBoolValue(const std::string& key, bool defaultValue) const;

    // Copies: what the back end knows, and what it doesn't know yet.
    Map Properties() const;
    Map ChangedProperties() const;

    void Change(const std::string& name, OrvexInventoryItemProperty value);

    // Says that the back end knows these changes now. What was changed again meanwhile stays pending.
    void Confirm(const Map& sent);
    void ForgetChanges();

private:
    template <class T>
    T Get(const std::string& key, T defaultValue) const;

    mutable Mutex mutex;
    Map changedProperties GUARDED_BY(mutex);
    Map properties GUARDED_BY(mutex);
};

}  // namespace game
