#include "room/room_value.h"

#include <algorithm>
#include <cstdio>

#include "engine/base/error.h"

namespace game {

namespace {

// The names of the types, in the order of the variant.
constexpr const char* typeNames[] = {"none",   "bool",   "byte",       "int32",     "float",
                                     "double", "text",   "byte array", "int array", "table",
                                     "list",   "vector", "quaternion", "player"};

std::string NumberToText(double number) {
    char text[32];
    std::snprintf(text, sizeof(text), "%.7g", number);
    return text;
}

std::string TableToText(const RoomTable& table) {
    std::string text = "{";
    for (const RoomEntry& entry : table) {
        if (text.size() > 1) text += ", ";
        text += entry.key.GetKind() == RoomKey::Kind::Text ? entry.key.Text()
                                                           : std::to_string(entry.key.Number());
        text += ": " + entry.value.ToText();
    }
    return text + "}";
}

}  // namespace

// --- tables ---

RoomTable::RoomTable() = default;
RoomTable::RoomTable(std::initializer_list<RoomEntry> list) {
    for (const RoomEntry& entry : list) Set(entry.key, entry.value);
}
RoomTable::RoomTable(const RoomTable&) = default;
RoomTable::RoomTable(RoomTable&&) noexcept = default;
RoomTable& RoomTable::operator=(const RoomTable&) = default;
RoomTable& RoomTable::operator=(RoomTable&&) noexcept = default;
RoomTable::~RoomTable() = default;

namespace {

template <class K>
const RoomValue* FindIn(const RoomTable& table, const K& key) {
    for (const RoomEntry& entry : table) {
        if (entry.key.Is(key)) return entry.value.IsNone() ? nullptr : &entry.value;
    }
    return nullptr;
}

}  // namespace

const RoomValue* RoomTable::Find(std::string_view key) const {
    return FindIn(*this, key);
}
const RoomValue* RoomTable::Find(int32_t key) const {
    return FindIn(*this, key);
}
const RoomValue* RoomTable::Find(uint8_t key) const {
    return FindIn(*this, key);
}

const RoomEntry* RoomTable::FindEntry(const RoomKey& key) const {
    const auto found = std::ranges::find(entries, key, &RoomEntry::key);
    return found != entries.end() ? &*found : nullptr;
}

void RoomTable::Set(RoomKey key, RoomValue value) {
    for (RoomEntry& entry : entries) {
        if (entry.key == key) {
            entry.value = std::move(value);
            return;
        }
    }
    entries.push_back({std::move(key), std::move(value)});
}

RoomTable& RoomTable::Nested(const RoomKey& key) {
    for (RoomEntry& entry : entries) {
        if (entry.key != key) continue;
        if (entry.value.IsNone()) entry.value = RoomTable();
        entry.value.As<RoomTable>();
        return std::get<RoomTable>(entry.value.value);
    }
    entries.push_back({key, RoomTable()});
    return std::get<RoomTable>(entries.back().value.value);
}

void RoomTable::Remove(const RoomKey& key) {
    std::erase_if(entries, [&](const RoomEntry& entry) { return entry.key == key; });
}

void RoomTable::Clear() {
    entries.clear();
}

void RoomTable::Merge(const RoomTable& changes) {
    for (const RoomEntry& change : changes) {
        if (change.value.IsNone()) {
            Remove(change.key);
        } else {
            Set(change.key, change.value);
        }
    }
}

size_t RoomTable::Memory() const {
    size_t size = 0;
    for (const RoomEntry& entry : entries) size += entry.Memory();
    return size;
}

bool RoomTable::operator==(const RoomTable& other) const {
    return entries == other.entries;
}

// --- values ---

bool RoomValue::operator==(const RoomValue& other) const {
    return value == other.value;
}

size_t RoomValue::Memory() const {
    size_t size = sizeof(*this);
    if (Is<std::string>()) size += As<std::string>().size();
    if (Is<RoomBytes>()) size += As<RoomBytes>().size();
    if (Is<RoomInts>()) size += As<RoomInts>().size() * sizeof(int32_t);
    if (Is<RoomTable>()) size += As<RoomTable>().Memory();
    if (Is<RoomList>()) {
        for (const RoomValue& each : As<RoomList>()) size += each.Memory();
    }
    return size;
}

const char* RoomValue::TypeName() const {
    return typeNames[value.index()];
}

void RoomValue::ThrowCast(const RoomValue& wanted) const {
    throw InvalidCastException(std::string("A room value of type ") + TypeName() + " was read as " +
                               wanted.TypeName());
}

std::string RoomValue::ToText() const {
    if (Is<bool>()) return As<bool>() ? "True" : "False";
    if (Is<uint8_t>()) return std::to_string(As<uint8_t>());
    if (Is<int32_t>()) return std::to_string(As<int32_t>());
    if (Is<float>()) return NumberToText(As<float>());
    if (Is<double>()) return NumberToText(As<double>());
    if (Is<std::string>()) return As<std::string>();
    if (Is<RoomBytes>()) return "[" + std::to_string(As<RoomBytes>().size()) + " bytes]";
    if (Is<RoomTable>()) return TableToText(As<RoomTable>());
    if (Is<RoomPlayerNumber>()) return "player " + std::to_string(As<RoomPlayerNumber>().value);
    return TypeName();
}

}  // namespace game
