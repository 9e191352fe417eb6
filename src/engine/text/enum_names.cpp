#include "engine/text/enum_names.h"

#include <algorithm>
#include <charconv>

#include "engine/text/split_text.h"

namespace game {

static bool EqualInAnyCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [&](char x, char y) { return lower(x) == lower(y); });
}

std::string EnumToText(std::span<const EnumName> names, int64_t value) {
    for (const EnumName& entry : names) {
        if (entry.value == value) return entry.name;
    }
    return std::to_string(value);
}

std::optional<int64_t> EnumFromText(std::span<const EnumName> names, std::string_view text, bool anyCase) {
    if (anyCase) text = TrimText(text);
    for (const EnumName& entry : names) {
        if (text == entry.name || (anyCase && EqualInAnyCase(text, entry.name))) return entry.value;
    }
    int64_t number = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (text.empty() || error != std::errc() || rest != end) return std::nullopt;
    return number;
}

}  // namespace game
