#pragma once

#include <string>
#include <string_view>

namespace game {

// Takes the marks in angle brackets out of what players have typed, before it is shown: Text would follow them.
struct RichTextFilter {
    // Everything from a "<" to the next ">" goes, and every stray ">". What follows an unclosed "<" goes as well.
    static std::string StripTags(std::string_view text);
    // The same, and no more than 1000 characters: of a longer text the first 997 and "...".
    static std::string StripTagsAndTruncate(std::string_view text);
};

}  // namespace game
