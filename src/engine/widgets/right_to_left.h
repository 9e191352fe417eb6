#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

// Right-to-left text (the Unicode bidirectional algorithm): Arabic, Hebrew and their relatives run from right
// to left, with words and numbers of other scripts among them, and the letters of Arabic join their
// neighbours.
class RightToLeft {
public:
    // Whether a text with this character needs Join and Order.
    static bool IsWrittenWith(char32_t character) {
        return (character >= 0x590 && character < 0x900) || (character >= 0xFB1D && character < 0xFEFF);
    }

    // Gives the letters of a paragraph the forms in which they join, and returns the level of each: odd ones
    // run from right to left. The number of characters stays; what has become a part of its neighbour is
    // U+FEFF, which has no width. The paragraph runs as its first letter does, unless it is told to run from the
    // left.
    static std::vector<int8_t> Join(std::u32string& paragraph, bool runsFromLeft = false);

    // The order in which the characters of a line are seen from the left, as their places in the text.
    static std::vector<int> Order(const std::u32string& line, std::vector<int8_t> levels);
};

}  // namespace game
