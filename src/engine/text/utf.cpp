#include "engine/text/utf.h"

namespace game {

namespace {

int UnitsOf(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

// The place in bytes behind this many units; before a character that they would split.
size_t PlaceOf(std::string_view text, int units) {
    size_t at = 0;
    while (at < text.size()) {
        size_t next = at;
        units -= UnitsOf(NextCharacter(text, next));
        if (units < 0) break;
        at = next;
    }
    return at;
}

}  // namespace

char32_t NextCharacter(std::string_view text, size_t& at) {
    const auto byte = [&](size_t i) { return i < text.size() ? (unsigned char)text[i] : 0u; };
    const unsigned first = byte(at);
    // What the lead byte says: how many bytes follow, and the smallest value that needs so many.
    const int more = first < 0x80                    ? 0
                     : first >= 0xC0 && first < 0xE0 ? 1
                     : (first & 0xF0) == 0xE0        ? 2
                     : (first & 0xF8) == 0xF0        ? 3
                                                     : -1;
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    char32_t result = more <= 0 ? first : first & (0x3F >> more);
    for (int i = 1; i <= more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) {
            ++at;
            return 0xFFFD;
        }
        result = result << 6 | (byte(at + i) & 0x3F);
    }
    if (more < 0 || result < least[more] || result > 0x10FFFF || (result >= 0xD800 && result < 0xE000)) {
        ++at;
        return 0xFFFD;
    }
    at += 1 + more;
    return result;
}

void AppendCharacter(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    } else {
        text += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
                 char(0x80 | (c & 0x3F))};
    }
}

int TextLength(std::string_view text) {
    int length = 0;
    for (size_t at = 0; at < text.size();) length += UnitsOf(NextCharacter(text, at));
    return length;
}

std::string CutText(std::string_view text, int length) {
    return std::string(text.substr(0, PlaceOf(text, length)));
}

std::string CutLine(std::string_view text, int length) {
    return CutText(text.substr(0, text.find('\n')), length);
}

std::string TextFrom(std::string_view text, int start) {
    return std::string(text.substr(PlaceOf(text, start)));
}

}  // namespace game
