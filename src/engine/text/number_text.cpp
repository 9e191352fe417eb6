#include "engine/text/number_text.h"

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

#include "engine/text/culture.h"
#include "engine/text/split_text.h"

namespace game {

namespace {

// A number by its decimal digits: 0.digits times ten to the point.
struct Decimal {
    bool isNegative = false;
    std::string digits;
    int point = 0;

    template <class T>
    static Decimal Of(T value, int significant = 0) {
        char text[64];
        const auto [end, error] =
            significant > 0 ? std::to_chars(text, text + sizeof(text), value, std::chars_format::scientific,
                                            significant - 1)
                            : std::to_chars(text, text + sizeof(text), value, std::chars_format::scientific);
        // "-1.25e+01"
        const std::string_view all(text, end - text);
        const size_t e = all.find('e');
        Decimal result;
        result.isNegative = all[0] == '-';
        for (const char c : all.substr(0, e)) {
            if (c >= '0' && c <= '9') result.digits += c;
        }
        result.point = std::atoi(std::string(all.substr(e + 1)).c_str()) + 1;
        result.Trim();
        return result;
    }

    void Trim() {
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        if (digits.empty()) isNegative = false;
        if (digits.empty()) point = 0;
    }

    // Halves go away from zero.
    void Round(int decimals) {
        const int kept = point + decimals;
        if (kept >= int(digits.size())) return;
        const bool up = kept >= 0 && digits[kept] >= '5';
        digits.resize(std::max(kept, 0));
        if (up) {
            int at = kept - 1;
            while (at >= 0 && digits[at] == '9') digits[at--] = '0';
            if (at >= 0) {
                ++digits[at];
            } else {
                digits.insert(0, "1");
                ++point;
            }
        }
        Trim();
    }

    // The digit so many places behind the separator, from 0; negative ones are before it.
    char At(int place) const {
        const int at = point + place;
        return at >= 0 && at < int(digits.size()) ? digits[at] : '0';
    }
};

std::string Write(Decimal number, std::string_view pattern) {
    const auto isDigit = [](char c) { return c == '0' || c == '#'; };
    const size_t separator = std::min(pattern.find('.'), pattern.size());
    const std::string_view whole = pattern.substr(0, separator);
    const std::string_view part = pattern.substr(std::min(separator + 1, pattern.size()));
    const int decimals = int(std::count_if(part.begin(), part.end(), isDigit));
    number.Round(decimals);

    std::string text = number.isNegative ? "-" : "";
    int places = int(std::count_if(whole.begin(), whole.end(), isDigit));
    bool begun = false;
    for (const char c : whole) {
        if (!isDigit(c)) {
            text += c;
            continue;
        }
        // The first place takes all digits that have none of their own.
        for (int place = begun ? places : std::max(places, number.point); place >= places; --place) {
            begun |= c == '0' || place <= number.point;
            if (begun) text += number.At(-place);
        }
        --places;
    }

    // Decimals reach to the last one that isn't zero, or that the pattern asks for.
    int shown = std::clamp(int(number.digits.size()) - number.point, 0, decimals);
    for (int i = 0, place = 0; i < int(part.size()); ++i) {
        if (!isDigit(part[i])) continue;
        ++place;
        if (part[i] == '0') shown = std::max(shown, place);
    }
    if (shown > 0) text += Culture::Current().decimalSeparator;
    int place = 0;
    for (const char c : part) {
        if (!isDigit(c)) {
            text += c;
        } else if (place < shown) {
            text += number.At(place++);
        }
    }
    return text;
}

template <class T>
std::string NotFinite(T value) {
    return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
}

template <class T>
std::string General(T value) {
    if (!std::isfinite(value)) return NotFinite(value);
    constexpr int digits = std::numeric_limits<T>::digits10 + (sizeof(T) == 4 ? 1 : 0);
    const Decimal number = Decimal::Of(value, digits);
    if (number.point > digits || number.point < -4) {
        // 1.5E+10
        Decimal first = number;
        first.point = 1;
        const int exponent = number.point - 1;
        const std::string size = std::to_string(std::abs(exponent));
        return Write(first, "0.##############") + (exponent < 0 ? "E-" : "E+") +
               (size.size() < 2 ? "0" : "") + size;
    }
    return Write(number, "0.####################");
}

#if defined(_LIBCPP_VERSION) && _LIBCPP_VERSION < 200000
// The library of phones can't read them yet. Whoever asks has left out blanks, names and hexadecimals.
std::from_chars_result ReadNumber(const char* first, const char* last, double& value) {
    const std::string text(first, last);
    char* end = nullptr;
    errno = 0;
    value = std::strtod(text.c_str(), &end);
    return {first + (end - text.c_str()),
            errno == ERANGE || end == text.c_str() ? std::errc::invalid_argument : std::errc()};
}
#endif
template <class T>
std::from_chars_result ReadNumber(const char* first, const char* last, T& value) {
    return std::from_chars(first, last, value);
}

template <class T>
std::optional<T> Parse(std::string_view text) {
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value = 0;
    const auto [rest, error] = ReadNumber(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || rest != text.data() + text.size()) return std::nullopt;
    return value;
}

// Whether the text goes on with the three digits of a group, as in "1,234".
bool BeginsWithGroup(std::string_view text) {
    const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
    return digits == 3;
}

std::optional<float> ParseNumber(std::string_view text, const std::string& decimalSeparator,
                                 const std::string& groupSeparator) {
    text = TrimText(text);
    std::string plain;
    bool hasPart = false;
    while (!text.empty()) {
        if (!hasPart && text.starts_with(decimalSeparator)) {
            plain += '.';
            hasPart = true;
            text.remove_prefix(decimalSeparator.size());
        } else if (!hasPart && !plain.empty() && text.starts_with(groupSeparator) &&
                   BeginsWithGroup(text.substr(groupSeparator.size()))) {
            text.remove_prefix(groupSeparator.size());
        } else if (!hasPart && groupSeparator == "\u00A0" && text[0] == ' ' &&
                   BeginsWithGroup(text.substr(1))) {
            text.remove_prefix(1);
        } else if (std::string_view("0123456789+-eE").find(text[0]) != std::string_view::npos) {
            plain += text[0];
            text.remove_prefix(1);
        } else {
            return std::nullopt;
        }
    }
    const std::optional<double> value = Parse<double>(plain);
    if (!value || std::abs(*value) > double(std::numeric_limits<float>::max())) return std::nullopt;
    return float(*value);
}

}  // namespace

std::string ToText(float value) {
    return General(value);
}
std::string ToText(double value) {
    return General(value);
}

std::string ToText(float value, std::string_view pattern) {
    return std::isfinite(value) ? Write(Decimal::Of(value), pattern) : NotFinite(value);
}
std::string ToText(double value, std::string_view pattern) {
    return std::isfinite(value) ? Write(Decimal::Of(value), pattern) : NotFinite(value);
}
std::string WholeToText(int64_t value, std::string_view pattern) {
    Decimal number{value < 0, std::to_string(value), 0};
    if (number.isNegative) number.digits.erase(0, 1);
    number.point = int(number.digits.size());
    number.Trim();
    return Write(number, pattern);
}

std::optional<int32_t> ParseInt(std::string_view text) {
    return Parse<int32_t>(TrimText(text));
}
std::optional<int64_t> ParseLong(std::string_view text) {
    return Parse<int64_t>(TrimText(text));
}

std::optional<bool> ParseBool(std::string_view text) {
    std::string plain(TrimText(text));
    for (char& c : plain) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    if (plain == "true") return true;
    if (plain == "false") return false;
    return std::nullopt;
}

std::optional<float> ParseFloat(std::string_view text) {
    const Culture& culture = Culture::Current();
    if (const auto value = ParseNumber(text, culture.decimalSeparator, culture.groupSeparator)) return value;
    // Many type the sign of another language. It is understood where it can't part thousands.
    const size_t sign = text.find_first_of(".,");
    if (sign == std::string_view::npos || BeginsWithGroup(text.substr(sign + 1))) return std::nullopt;
    std::string plain(text);
    plain[sign] = '.';
    return ParseNumber(plain, ".", "");
}

std::optional<float> ParseFloatInvariant(std::string_view text) {
    return ParseNumber(text, ".", ",");
}

}  // namespace game
