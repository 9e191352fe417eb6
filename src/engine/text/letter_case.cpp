#include "engine/text/letter_case.h"

#include <clocale>
#include <cwctype>

#include "engine/text/culture.h"
#include "engine/text/utf.h"

namespace game {

namespace {

std::string Convert(std::string_view text, wint_t (*change)(wint_t, locale_t), bool turkish) {
    // Knows the letters of all languages, and is on every device.
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const char32_t c = NextCharacter(text, at);
        char32_t changed = letters ? char32_t(change(wint_t(c), letters)) : c;
        if (turkish && c == U'i' && changed != c) changed = U'İ';
        if (turkish && c == U'I' && changed != c) changed = U'ı';
        AppendCharacter(result, changed);
    }
    return result;
}

bool IsTurkish() {
    const std::string_view language = Culture::Current().Language();
    return language == "tr" || language == "az";
}

}  // namespace

std::string ToLower(std::string_view text) {
    return Convert(text, towlower_l, IsTurkish());
}
std::string ToUpper(std::string_view text) {
    return Convert(text, towupper_l, IsTurkish());
}
std::string ToLowerInvariant(std::string_view text) {
    return Convert(text, towlower_l, false);
}
std::string ToUpperInvariant(std::string_view text) {
    return Convert(text, towupper_l, false);
}

}  // namespace game
