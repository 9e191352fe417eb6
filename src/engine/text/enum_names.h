#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

namespace game {

// Names of enumerators are data: they stand in resource paths, tags, room keys and asset files. A table next
// to the enumeration gives them, in any order:
//
//     enum class Team : uint8_t { None, Tr, Ct };
//     ENUM_NAMES(Team, {"None", Team::None}, {"Tr", Team::Tr}, {"Ct", Team::Ct});
struct EnumName {
    template <class E>
    constexpr EnumName(const char* name, E value) : name(name), value(int64_t(value)) {}
    const char* name;
    int64_t value;
};

#define ENUM_NAMES(Type, ...)                                            \
    inline constexpr ::game::EnumName Type##EnumNames[] = {__VA_ARGS__}; \
    constexpr std::span<const ::game::EnumName> EnumNamesOf(Type) {      \
        return Type##EnumNames;                                          \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { EnumNamesOf(value); };

// The name as spelled; a value without one gives its decimal number.
std::string EnumToText(std::span<const EnumName> names, int64_t value);
// A name, or a decimal number. With anyCase, white space around it is ignored as well.
std::optional<int64_t> EnumFromText(std::span<const EnumName> names, std::string_view text, bool anyCase);

template <NamedEnum E>
std::string ToText(E value) {
    return EnumToText(EnumNamesOf(value), int64_t(value));
}

template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text, bool anyCase = false) {
    const std::optional<int64_t> value = EnumFromText(EnumNamesOf(E()), text, anyCase);
    return value ? std::optional<E>(E(*value)) : std::nullopt;
}

}  // namespace game
