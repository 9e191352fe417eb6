#include "core/texts/text_utils.h"

#include <gtest/gtest.h>

#include <cmath>

#include "core/log/debug_values.h"
#include "core/texts/rich_text_filter.h"
#include "engine/base/client.h"

namespace game {
namespace {

TEST(TextUtils, TimersShowMinutesAndSeconds) {
    const std::pair<double, const char*> cases[] = {{0, "00:00"},       {9, "00:09"},    {59.9, "00:59"},
                                                    {59.9996, "01:00"}, {75.4, "01:15"}, {605, "10:05"},
                                                    {3600, "00:00"},    {3725, "02:05"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(TextUtils::FormatMinutesSeconds(seconds), text);
    for (const double seconds : {double(NAN), double(INFINITY), -1e300})
        EXPECT_EQ(TextUtils::FormatMinutesSeconds(seconds), "00:00");
    EXPECT_EQ(TextUtils::PadTwoDigits(123), "123");
}

TEST(RichTextFilter, TakesMarksOut) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"a<b>c", "ac"},
        {"<color=#FF0000>hi</color>", "hi"},
        {"1 > 0", "1  0"},
        {"x<y", "x"},
        {"a<<b>c", "ac"},
        {"привет <3", "привет "},
    };
    for (const auto& [typed, shown] : cases) EXPECT_EQ(RichTextFilter::StripTags(typed), shown);
}

TEST(RichTextFilter, CutsLongTextsByCharactersThatAreShown) {
    const std::string tags(2000, '<');
    EXPECT_EQ(RichTextFilter::StripTagsAndTruncate("a" + tags + ">b"), "ab");
    std::string text;
    for (int i = 0; i < 1000; ++i) text += "ж";
    EXPECT_EQ(RichTextFilter::StripTagsAndTruncate(text), text);
    EXPECT_EQ(RichTextFilter::StripTagsAndTruncate(text + "ж"), text.substr(0, 997 * 2) + "...");
}

TEST(DebugValues, ShowTheLastValueOfEachKey) {
    Client client;
    Client::Scope scope(client);
    EXPECT_EQ(DebugValues::ToText(), "");
    DebugValues::Set("speed", 5);
    DebugValues::Set("state", std::optional<std::string>());
    DebugValues::Set("speed", 1.5f);
    EXPECT_EQ(DebugValues::ToText(), "[speed]=1.5;\n[state]=;\n");
}

}  // namespace
}  // namespace game
