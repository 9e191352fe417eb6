#include "engine/widgets/right_to_left.h"

#include <gtest/gtest.h>

#include "engine/widgets/text_layout.h"

namespace game {
namespace {

// What stands there from the left.
std::u32string Seen(std::u32string text) {
    const std::vector<int8_t> levels = RightToLeft::Join(text);
    std::u32string seen;
    for (const int place : RightToLeft::Order(text, levels)) seen += text[place];
    return seen;
}

TEST(RightToLeft, LinesRunAsTheirLettersDo) {
    const std::pair<const char32_t*, const char32_t*> cases[] = {
        {U"bob: hi", U"bob: hi"},
        {U"אבג", U"גבא"},
        // Numbers and words of other scripts keep their own direction, and brackets face the other way.
        {U"אב 12", U"12 בא"},
        {U"bob: אב (12)!", U"bob: (12) \u05D1\u05D0!"},
        {U"", U""},
    };
    for (const auto& [text, seen] : cases) EXPECT_EQ(Seen(text), seen);
}

TEST(RightToLeft, SentencesThatBeginWithANameKeepTheirDirection) {
    const auto levels = [](const char* text) {
        TextLayout layout;
        layout.Read(text, 20, true);
        std::string all;
        for (const TextLayout::Character& character : layout.characters) all += char('0' + character.level);
        return all;
    };
    EXPECT_EQ(levels("<color=#FFFFFF>אב</color> left"), "1112222");
    EXPECT_EQ(levels("\u200E<color=#FFFFFF>אב</color> left"), "1100000");
}

TEST(RightToLeft, ArabicLettersJoin) {
    // Two of these four become one, and leave a place without a width.
    EXPECT_EQ(Seen(U"سلام"), U"\uFEE1\uFEFC\uFEFF\uFEB3");
}

}  // namespace
}  // namespace game
