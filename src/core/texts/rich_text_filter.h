#pragma once

#include <string>
#include <string_view>

namespace game {

// Takes the marks in angle brackets out of players' own texts, before Text follows them.
struct RichTextFilter {
    // Everything from a "<" to the next ">" goes, or to the end without one; so does every stray ">".
    static std::string StripTags(std::string_view text);
    // The text without marks, and no more than 1000 characters: of a longer text the first 997 and "...".
    static std::string StripTagsAndTruncate(std::string_view text);
};

}  // namespace game
