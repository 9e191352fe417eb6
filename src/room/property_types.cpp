#include "room/property_types.h"

#include <algorithm>

namespace game {

namespace {

using Types = std::vector<RoomEntry>;

Types& OfPlayers() {
    static Types types;
    return types;
}
Types& OfRooms() {
    static Types types;
    return types;
}

bool IsNamed(const RoomKey& name, const RoomKey& key) {
    if (!name.Text().ends_with('*')) return name == key;
    return key.Text().starts_with(std::string_view(name.Text()).substr(0, name.Text().size() - 1));
}

bool Fits(const RoomValue& value, const RoomValue& type) {
    if (!value.HasTypeOf(type)) return false;
    if (!type.Is<RoomTable>()) return true;
    const RoomTable& parts = value.As<RoomTable>();
    return std::ranges::all_of(type.As<RoomTable>(), [&](const RoomEntry& named) {
        const auto isNamed = [&](const RoomEntry& part) { return IsNamed(named.key, part.key); };
        const auto fits = [&](const RoomEntry& part) {
            return !isNamed(part) || Fits(part.value, named.value);
        };
        return std::ranges::all_of(parts, fits) &&
               (named.key.Text().ends_with('*') || std::ranges::any_of(parts, isNamed));
    });
}

RoomTable Accept(const Types& types, const RoomTable& received) {
    RoomTable accepted;
    for (const RoomEntry& entry : received) {
        const auto type = std::ranges::find_if(
            types, [&](const RoomEntry& named) { return IsNamed(named.key, entry.key); });
        if (type == types.end() || entry.value.IsNone() || Fits(entry.value, type->value)) {
            accepted.Set(entry.key, entry.value);
        } else if (!type->value.IsNone()) {
            accepted.Set(entry.key, nullptr);
        }
    }
    return accepted;
}

}  // namespace

PlayerPropertyTypes::PlayerPropertyTypes(std::initializer_list<RoomEntry> types) {
    OfPlayers().insert(OfPlayers().end(), types);
}
RoomPropertyTypes::RoomPropertyTypes(std::initializer_list<RoomEntry> types) {
    OfRooms().insert(OfRooms().end(), types);
}

RoomTable PlayerPropertyTypes::Accept(const RoomTable& received) {
    return game::Accept(OfPlayers(), received);
}
RoomTable RoomPropertyTypes::Accept(const RoomTable& received) {
    return game::Accept(OfRooms(), received);
}

}  // namespace game
