#include "localbackend/limits.h"

#include <algorithm>
#include <iterator>

#include "engine/text/utf.h"

namespace game {

namespace {

struct Range {
    char32_t first, last;
    bool Has(char32_t character) const { return first <= character && character <= last; }
};

constexpr Range blanks[] = {{' ', ' '},       {0xA0, 0xA0},     {0x2000, 0x200A},
                            {0x202F, 0x202F}, {0x205F, 0x205F}, {0x3000, 0x3000}};
// Line breaks and other controls, marks of direction, fillers and joiners without a width, what is no
// character.
constexpr Range unseen[] = {{0, 0x1F},        {0x7F, 0x9F},      {0xAD, 0xAD},     {0x34F, 0x34F},
                            {0x61C, 0x61C},   {0x115F, 0x1160},  {0x17B4, 0x17B5}, {0x180B, 0x180F},
                            {0x200B, 0x200F}, {0x2028, 0x202E},  {0x2060, 0x206F}, {0x2800, 0x2800},
                            {0x3164, 0x3164}, {0xFE00, 0xFE0F},  {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0},
                            {0xFFF0, 0xFFFD}, {0xE0000, 0xE0FFF}};

template <size_t N>
bool IsIn(const Range (&ranges)[N], char32_t character) {
    return std::any_of(std::begin(ranges), std::end(ranges),
                       [character](const Range& range) { return range.Has(character); });
}

}  // namespace

bool IsName(std::string_view text, size_t maxBytes) {
    if (text.size() > maxBytes) return false;
    bool isSeen = false;
    for (size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (IsIn(unseen, character)) return false;
        isSeen = isSeen || !IsIn(blanks, character);
    }
    return isSeen;
}

}  // namespace game
