/*
 * Keeps an item's properties in two maps behind one mutex: those that the back end knows and the
 * changes still to be sent. Reads prefer a change. Change fills the pending map, and after
 * sending, Confirm moves what was sent into the known one.
 */
#include "backend/services/inventory/orvex_inventory_item_properties.h"

namespace game {

template <class T>
T OrvexInventoryItemProperties::Get(const std::string& key, T defaultValue) const {
    const Lock lock(mutex);
    for (const Map* map : {&changedProperties, &properties}) {
        const auto found = map->find(key);
        if (found == map->end()) continue;
        // The type has to match exactly; an int32_t isn't read as a float. A pending value of the
        // wrong type doesn't hide the known one: with "kills" pending as a string and known as 3,
        // GetIntProperty gives 3.
        if (const T* value = std::get_if<T>(&found->second)) return *value;
    }
    return defaultValue;
}

int32_t OrvexInventoryItemProperties::GetIntProperty(const std::string& key, int32_t defaultValue) const {
    return Get<int32_t>(key, defaultValue);
}

float OrvexInventoryItemProperties::GetFloatProperty(const std::string& key, float defaultValue) const {
    return Get<float>(key, defaultValue);
}

std::string OrvexInventoryItemProperties::GetStringProperty(const std::string& key,
                                                            const std::string& defaultValue) const {
    return Get<std::string>(key, defaultValue);
}

bool OrvexInventoryItemProperties::GetBoolValue(const std::string& key, bool defaultValue) const {
    return Get<bool>(key, defaultValue);
}

OrvexInventoryItemProperties::Map OrvexInventoryItemProperties::Properties() const {
    const Lock lock(mutex);
    return properties;
}

OrvexInventoryItemProperties::Map OrvexInventoryItemProperties::ChangedProperties() const {
    const Lock lock(mutex);
    return changedProperties;
}

void OrvexInventoryItemProperties::Change(const std::string& name, OrvexInventoryItemProperty value) {
    const Lock lock(mutex);
    changedProperties[name] = std::move(value);
}

void OrvexInventoryItemProperties::Confirm(const Map& sent) {
    const Lock lock(mutex);
    for (const auto& [name, value] : sent) {
        properties[name] = value;
        const auto pending = changedProperties.find(name);
        // Compares the values, since the game may have changed the property during the call. If 5
        // was sent and 6 set meanwhile, 5 is known now and 6 stays pending for the next time.
        if (pending != changedProperties.end() && pending->second == value) changedProperties.erase(pending);
    }
}

void OrvexInventoryItemProperties::ForgetChanges() {
    const Lock lock(mutex);
    changedProperties.clear();
}

}  // namespace game
