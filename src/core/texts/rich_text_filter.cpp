#include "core/texts/rich_text_filter.h"

#include "engine/text/utf.h"

namespace game {

std::string RichTextFilter::StripTags(std::string_view text) {
    std::string plain;
    plain.reserve(text.size());
    bool inside = false;
    for (const char c : text) {
        if (c == '<') {
            inside = true;
        } else if (c == '>') {
            inside = false;
        } else if (!inside) {
            plain += c;
        }
    }
    return plain;
}

std::string RichTextFilter::StripTagsAndTruncate(std::string_view text) {
    constexpr int longest = 1000;
    const std::string plain = StripTags(text);
    return TextLength(plain) <= longest ? plain : CutText(plain, longest - 3) + "...";
}

}  // namespace game
