#include "engine/text/format_text.h"

#include "engine/base/error.h"

namespace game {

std::string TextArgument::Write(std::string_view pattern) const {
    switch (kind) {
        case Kind::Text:
            return text;
        case Kind::Integer:
            return ToText(integer, pattern.empty() ? "0" : pattern);
        case Kind::Float:
            return pattern.empty() ? ToText(float(number)) : ToText(float(number), pattern);
        case Kind::Double:
            return pattern.empty() ? ToText(number) : ToText(number, pattern);
    }
    return "";
}

std::string FormatText(std::string_view format, std::initializer_list<TextArgument> arguments) {
    std::string result;
    for (size_t at = 0; at < format.size(); ++at) {
        const char c = format[at];
        if (c != '{' && c != '}') {
            result += c;
            continue;
        }
        if (at + 1 < format.size() && format[at + 1] == c) {
            result += c;
            ++at;
            continue;
        }
        const size_t end = format.find('}', at);
        const std::string_view place = format.substr(at + 1, end == format.npos ? 0 : end - at - 1);
        const size_t colon = std::min(place.find(':'), place.size());
        const std::optional<int32_t> index = ParseInt(place.substr(0, colon));
        if (c == '}' || !index || *index < 0 || size_t(*index) >= arguments.size()) {
            throw FormatException("\"" + std::string(format) + "\" asks for more than its " +
                                  std::to_string(arguments.size()) + " arguments, or has a single brace");
        }
        result += arguments.begin()[*index].Write(colon < place.size() ? place.substr(colon + 1) : "");
        at = end;
    }
    return result;
}

}  // namespace game
