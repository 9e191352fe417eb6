#include "room/player_property_types.h"

#include <algorithm>

namespace game {

namespace {

std::vector<RoomEntry>& All() {
    static std::vector<RoomEntry> types;
    return types;
}

bool IsNamed(const RoomKey& name, const RoomKey& key) {
    if (!name.Text().ends_with('*')) return name == key;
    return key.Text().starts_with(std::string_view(name.Text()).substr(0, name.Text().size() - 1));
}

}  // namespace

PlayerPropertyTypes::PlayerPropertyTypes(std::initializer_list<RoomEntry> types) {
    All().insert(All().end(), types);
}

RoomTable PlayerPropertyTypes::Accept(const RoomTable& received) {
    RoomTable accepted;
    for (const RoomEntry& entry : received) {
        const auto type = std::ranges::find_if(
            All(), [&](const RoomEntry& named) { return IsNamed(named.key, entry.key); });
        if (type == All().end() || entry.value.IsNone() || entry.value.HasTypeOf(type->value)) {
            accepted.Set(entry.key, entry.value);
        } else if (!type->value.IsNone()) {
            accepted.Set(entry.key, nullptr);
        }
    }
    return accepted;
}

}  // namespace game
