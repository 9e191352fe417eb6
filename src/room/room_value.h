#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/maths/quaternion.h"
#include "engine/maths/vector.h"

namespace game {

class RoomValue;
struct RoomEntry;

using RoomBytes = std::vector<uint8_t>;
using RoomInts = std::vector<int32_t>;
using RoomList = std::vector<RoomValue>;

// A player as an argument: only the number travels. 0 is nobody.
struct RoomPlayerNumber {
    int32_t value = 0;
    bool operator==(const RoomPlayerNumber&) const = default;
};

// What a table files a value under: a text, an int32 or a byte. The int32 7 and the byte 7 are different
// keys.
class RoomKey {
public:
    enum class Kind : uint8_t { Text, Int, Byte };

    RoomKey(std::string text) : text(std::move(text)) {}
    RoomKey(std::string_view text) : text(text) {}
    RoomKey(const char* text) : text(text) {}
    RoomKey(int32_t number) : number(number), kind(Kind::Int) {}
    RoomKey(uint8_t number) : number(number), kind(Kind::Byte) {}

    Kind GetKind() const { return kind; }
    const std::string& Text() const { return text; }
    int32_t Number() const { return number; }

    bool operator==(const RoomKey&) const = default;
    bool Is(std::string_view key) const { return kind == Kind::Text && text == key; }
    bool Is(int32_t key) const { return kind == Kind::Int && number == key; }
    bool Is(uint8_t key) const { return kind == Kind::Byte && number == key; }

private:
    std::string text;
    int32_t number = 0;
    Kind kind = Kind::Text;
};

// A property table. It keeps the order in which its keys were first set.
//
//     RoomTable changes{{"C2", uint8_t(4)}, {"Time", room.Time()}};
//     int kills = player.Properties().Get("kills", 0);
class RoomTable {
public:
    RoomTable();
    RoomTable(std::initializer_list<RoomEntry> entries);
    RoomTable(const RoomTable&);
    RoomTable(RoomTable&&) noexcept;
    RoomTable& operator=(const RoomTable&);
    RoomTable& operator=(RoomTable&&) noexcept;
    ~RoomTable();

    // Null when the key is absent or holds none.
    const RoomValue* Find(std::string_view key) const;
    const RoomValue* Find(int32_t key) const;
    const RoomValue* Find(uint8_t key) const;
    template <class K>
    bool Has(const K& key) const {
        return Find(key) != nullptr;
    }
    // The entry of a key, also one of none; null when it's absent.
    const RoomEntry* FindEntry(const RoomKey& key) const;
    // The value, or the fallback when there is none. A value of another type throws InvalidCastException.
    template <class T, class K>
    T Get(const K& key, T fallback) const;

    // Adds the key or replaces its value. A value of none is kept: in a table of changes it removes the key.
    void Set(RoomKey key, RoomValue value);
    // The table under a key, added empty when there is none.
    RoomTable& Nested(const RoomKey& key);
    void Remove(const RoomKey& key);
    void Clear();
    // Takes over changes: a value of none removes its key.
    void Merge(const RoomTable& changes);

    bool IsEmpty() const;
    int Size() const;
    // The memory that its entries take, in bytes.
    size_t Memory() const;
    const RoomEntry* begin() const;
    const RoomEntry* end() const;
    bool operator==(const RoomTable&) const;

private:
    std::vector<RoomEntry> entries;
};

// A typed value that travels through a room: in properties, arguments of calls, state streams and events.
// Types are kept exactly; reading one as another throws InvalidCastException.
class RoomValue {
public:
    RoomValue() = default;
    RoomValue(std::nullptr_t) {}
    RoomValue(std::same_as<bool> auto value) : value(value) {}
    RoomValue(uint8_t value) : value(value) {}
    RoomValue(int32_t value) : value(value) {}
    RoomValue(float value) : value(value) {}
    RoomValue(double value) : value(value) {}
    RoomValue(std::string value) : value(std::move(value)) {}
    RoomValue(std::string_view value) : value(std::string(value)) {}
    RoomValue(const char* value) : value(std::string(value)) {}
    RoomValue(RoomBytes value) : value(std::move(value)) {}
    RoomValue(RoomInts value) : value(std::move(value)) {}
    RoomValue(RoomTable value) : value(std::move(value)) {}
    RoomValue(RoomList value) : value(std::move(value)) {}
    RoomValue(Vector3 value) : value(value) {}
    RoomValue(const Quaternion& value) : value(value) {}
    RoomValue(RoomPlayerNumber value) : value(value) {}
    // Enumerations of one byte travel as a byte.
    template <class E>
        requires(std::is_enum_v<E> && sizeof(E) == 1)
    RoomValue(E value) : RoomValue(uint8_t(value)) {}

    bool IsNone() const { return value.index() == 0; }
    template <class T>
    bool Is() const {
        return std::holds_alternative<T>(value);
    }
    template <class T>
        requires(!std::is_enum_v<T>)
    const T& As() const {
        if (const T* typed = std::get_if<T>(&value)) return *typed;
        ThrowCast(RoomValue(T()));
    }
    template <class E>
        requires std::is_enum_v<E>
    E As() const {
        return E(As<uint8_t>());
    }

    bool HasTypeOf(const RoomValue& other) const { return value.index() == other.value.index(); }

    // The memory that it takes with all that is in it, in bytes: up to forty times as many as on the wire.
    size_t Memory() const;

    // The value for the log: Defuse, 12, [3 bytes].
    std::string ToText() const;
    // "int32", "text" and so on.
    const char* TypeName() const;

    bool operator==(const RoomValue&) const;

private:
    friend class RoomTable;
    friend class RoomWriter;
    [[noreturn]] void ThrowCast(const RoomValue& wanted) const;

    std::variant<std::monostate, bool, uint8_t, int32_t, float, double, std::string, RoomBytes, RoomInts,
                 RoomTable, RoomList, Vector3, Quaternion, RoomPlayerNumber>
        value;
};

struct RoomEntry {
    RoomKey key;
    RoomValue value;

    size_t Memory() const { return sizeof(key) + key.Text().size() + value.Memory(); }
    bool operator==(const RoomEntry&) const = default;
};

template <class T, class K>
T RoomTable::Get(const K& key, T fallback) const {
    const RoomValue* found = Find(key);
    return found ? T(found->As<T>()) : fallback;
}

inline bool RoomTable::IsEmpty() const {
    return entries.empty();
}
inline int RoomTable::Size() const {
    return int(entries.size());
}
inline const RoomEntry* RoomTable::begin() const {
    return entries.data();
}
inline const RoomEntry* RoomTable::end() const {
    return entries.data() + entries.size();
}

}  // namespace game
