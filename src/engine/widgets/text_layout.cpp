#include "engine/widgets/text_layout.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/graphics/font.h"
#include "engine/text/number_text.h"
#include "engine/text/utf.h"
#include "engine/widgets/right_to_left.h"

namespace game {

namespace {

constexpr float largestSize = 1000;
constexpr char32_t leftToRightMark = 0x200E;

// The look of the characters to come; marks may lie inside one another.
struct Marks {
    std::vector<Colour> colours;
    std::vector<float> sizes;

    // Whether it was a mark: "color=#FF0000", "/color", "size=20", "/size".
    bool Read(std::string_view mark) {
        Colour colour;
        if (mark == "/color") {
            if (!colours.empty()) colours.pop_back();
        } else if (mark == "/size") {
            if (!sizes.empty()) sizes.pop_back();
        } else if (mark.starts_with("color=") && Colour::TryParse(mark.substr(6), colour)) {
            colours.push_back(colour);
        } else if (mark.starts_with("size=")) {
            const std::optional<float> size = ParseFloatInvariant(mark.substr(5));
            if (!size || !(*size > 0 && *size <= largestSize)) return false;
            sizes.push_back(*size);
        } else {
            return false;
        }
        return true;
    }
};

}  // namespace

void TextLayout::Read(std::string_view text, float fontSize, bool withMarks) {
    characters.clear();
    hasTurns = false;
    bool runsFromLeft = false;
    Marks marks;
    for (size_t at = 0; at < text.size();) {
        if (withMarks && text[at] == '<') {
            const size_t end = text.find('>', at);
            if (end != std::string_view::npos && marks.Read(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
        }
        const char32_t code = NextCharacter(text, at);
        if (code == '\r') continue;
        if (code == leftToRightMark) {
            runsFromLeft = true;
            continue;
        }
        std::optional<Colour> colour;
        if (!marks.colours.empty()) colour = marks.colours.back();
        characters.push_back({code, marks.sizes.empty() ? fontSize : marks.sizes.back(), colour, {}, 0});
        hasTurns |= RightToLeft::IsWrittenWith(code);
    }
    if (hasTurns) JoinLetters(runsFromLeft);
}

void TextLayout::JoinLetters(bool runsFromLeft) {
    for (size_t first = 0; first < characters.size();) {
        std::u32string paragraph;
        for (size_t i = first; i < characters.size() && characters[i].code != '\n'; ++i)
            paragraph += characters[i].code;
        const std::vector<int8_t> levels = RightToLeft::Join(paragraph, runsFromLeft);
        for (size_t i = 0; i < paragraph.size(); ++i) {
            characters[first + i].code = paragraph[i];
            characters[first + i].level = levels[i];
        }
        first += paragraph.size() + 1;
    }
}

void TextLayout::TurnLine(const Font& font, int first, int end) {
    std::u32string line;
    std::vector<int8_t> levels;
    for (int i = first; i < end; ++i) {
        line += characters[i].code;
        levels.push_back(characters[i].level);
    }
    float x = 0;
    for (const int place : RightToLeft::Order(line, std::move(levels))) {
        Character& character = characters[first + place];
        character.pen.x = x;
        x += font.Advance(character.code, character.size);
    }
}

void TextLayout::Scale(float factor) {
    for (Character& character : characters) character.size *= factor;
}

namespace {

struct LineBreak {
    // The first character that isn't on the line, and the one with which the next line begins; -1 for none.
    int end;
    int next = -1;
    float width = 0;
};

// Places a line from its first character on, as far as it goes, and back to the last blank if that is too
// far.
LineBreak FillLine(std::vector<TextLayout::Character>& characters, int first, const Font& font, float width) {
    const int count = int(characters.size());
    LineBreak line{first};
    int lastBlank = -1;
    float widthToBlank = 0;
    for (int& end = line.end; end < count; ++end) {
        TextLayout::Character& character = characters[end];
        if (character.code == '\n') {
            line.next = end + 1;
            break;
        }
        if (end > first) line.width += font.Kerning(characters[end - 1].code, character.code, character.size);
        const float advance = font.Advance(character.code, character.size);
        if (character.code == ' ') {
            lastBlank = end;
            widthToBlank = line.width;
        } else if (width > 0 && line.width + advance > width + 0.01f && end > first) {
            if (lastBlank >= 0) return {lastBlank, lastBlank + 1, widthToBlank};
            line.next = end;
            break;
        }
        character.pen.x = line.width;
        line.width += advance;
    }
    return line;
}

}  // namespace

void TextLayout::Place(const Font& font, float width, float lineSpacing) {
    lines.clear();
    const int count = int(characters.size());
    float top = 0;
    size = {};

    int first = 0;
    bool more = true;
    while (more) {
        const LineBreak filled = FillLine(characters, first, font, width);
        more = filled.next >= 0;
        if (hasTurns) TurnLine(font, first, filled.end);

        float height = 0, ascent = 0;
        for (int i = first; i < filled.end; ++i) {
            height = std::max(height, font.LineHeight(characters[i].size));
            ascent = std::max(ascent, font.Ascent(characters[i].size));
        }
        if (filled.end == first) {
            const float own = count > 0 ? characters[std::min(first, count - 1)].size : 0;
            height = font.LineHeight(own);
            ascent = font.Ascent(own);
        }
        const int line = int(lines.size());
        const int stop = more ? filled.next : count;
        for (int i = first; i < stop; ++i) {
            characters[i].line = line;
            characters[i].pen.y = -top - ascent;
            if (i >= filled.end) characters[i].pen.x = filled.width;
        }
        lines.push_back({first, stop, filled.width, top, height});
        size.x = std::max(size.x, filled.width);
        size.y = top + height;
        top += height * lineSpacing;
        first = stop;
    }
}

}  // namespace game
