#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

// Numbers as players read and type them, with the separators of the current culture.

// A number with at most 7 significant digits, 15 for a double: "150", "7.5".
std::string ToText(float value);
std::string ToText(double value);

// A number by a pattern: "0.00" gives exactly two decimals, "0.##" at most two. Halves go away from zero.
// Other characters of the pattern stand in the text as they are: 12.5 by "0.</size>##" gives "12.</size>5".
std::string ToText(float value, std::string_view pattern);
std::string ToText(double value, std::string_view pattern);
std::string WholeToText(int64_t value, std::string_view pattern);
template <std::integral T>
std::string ToText(T value, std::string_view pattern = "0") {
    return WholeToText(int64_t(value), pattern);
}

// Reads a whole number. White space around it is fine; none when the text holds anything else.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
// "true" or "false" in any case.
std::optional<bool> ParseBool(std::string_view text);
// A number as a player types it, with groups of thousands. A comma or point of other languages counts where
// it can only mean one thing: in English "30,5" is 30.5, and "1,234" is 1234.
std::optional<float> ParseFloat(std::string_view text);
// A number as programs write it: with a point, whatever the culture.
std::optional<float> ParseFloatInvariant(std::string_view text);

}  // namespace game
