#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/maths.h"
#include "engine/widgets/alignment.h"

namespace game {

class Font;

// Text layout: where each character of a text stands.
struct TextLayout {
    struct Character {
        char32_t code;
        float size;
        std::optional<Colour> colour;
        // The pen on the base line, from the upper left corner of the text; y is negative.
        Vector2 pen;
        int line;
        // The direction of writing: odd levels run from right to left.
        int8_t level = 0;
    };
    struct Line {
        int first;
        int end;
        float width;
        float top;
        float height;
    };
    std::vector<Character> characters;
    // The lines, at least one.
    std::vector<Line> lines;
    Vector2 size;

    // Splits the text into characters; marks change colour and size of those behind them. Each paragraph runs as
    // its first letter does, from left to right with a left-to-right mark (U+200E) in the text: sentences that
    // begin with somebody's name have one.
    void Read(std::string_view text, float fontSize, bool withMarks);
    // Breaks lines at this width; 0 never does.
    void Place(const Font& font, float width, float lineSpacing);
    // Multiplies the size of all characters.
    void Scale(float factor);

private:
    void JoinLetters(bool runsFromLeft);
    // Puts the characters of a line into the order in which they are seen.
    void TurnLine(const Font& font, int first, int end);

    // Most texts run from left to right only.
    bool hasTurns = false;
};

}  // namespace game
