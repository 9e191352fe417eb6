#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/enum_names.h"
#include "engine/text/number_text.h"

namespace game {

// What stands for a placeholder: a text, a number, an enumeration's name. Absent texts are empty.
class TextArgument {
public:
    TextArgument(std::string text) : text(std::move(text)) {}
    TextArgument(std::string_view text) : text(text) {}
    TextArgument(const char* text) : text(text ? text : "") {}
    TextArgument(const std::optional<std::string>& text) : text(text.value_or("")) {}
    TextArgument(float value) : kind(Kind::Float), number(value) {}
    TextArgument(double value) : kind(Kind::Double), number(value) {}
    TextArgument(bool value) : text(value ? "True" : "False") {}
    template <std::integral T>
    TextArgument(T value) : kind(Kind::Integer), integer(int64_t(value)) {}
    template <NamedEnum E>
    TextArgument(E value) : text(ToText(value)) {}

    // The pattern counts for numbers only; none gives their general form.
    std::string Write(std::string_view pattern) const;

private:
    enum class Kind : uint8_t { Text, Integer, Float, Double };
    Kind kind = Kind::Text;
    int64_t integer = 0;
    double number = 0;
    std::string text;
};

std::string FormatText(std::string_view format, std::initializer_list<TextArgument> arguments);

// Puts the arguments in the places {0}, {1} ... of a text, which may carry a number pattern: {0:0.##}. Braces
// in the arguments mean nothing; "{{" and "}}" are single braces. FormatException when a place has no
// argument.
//
//     FormatText("{0} of {1}", 3, total)
template <class... Args>
    requires(std::convertible_to<const Args&, TextArgument> && ...)
std::string FormatText(std::string_view format, const Args&... arguments) {
    return FormatText(format, {TextArgument(arguments)...});
}

}  // namespace game
