#include "hud/chat/chat_lines.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ChatLines, ShowWhatPlayersWriteWithoutTheirMarks) {
    const ChatLines lines{{0, 0, 1}, {1, 0, 0}, {1, 1, 1}};
    const std::string blue = "<color=#0000FFFF>", red = "<color=#FF0000FF>", white = "<color=#FFFFFFFF>";
    const std::string fromLeft = "\u200E";
    const std::string end = "</color>", colon = white + " : " + end;
    EXPECT_EQ(lines.GetLine("ann", Team::Ct, "hi", true),
              fromLeft + blue + "ann" + end + colon + white + "hi" + end + "\r\n");
    EXPECT_EQ(lines.GetLine("bob", Team::Tr, "hi", false),
              fromLeft + red + "bob" + end + colon + red + "hi" + end + "\r\n");
    EXPECT_EQ(lines.GetLine("<size=99>cat</size>", Team::None, "a\r\nb <b", true),
              fromLeft + white + "cat" + end + colon + white + "a  b " + end + "\r\n");
}

TEST(ChatLines, AreAsManyAsTheChatKeeps) {
    std::string lines;
    for (int i = 0; i < 100; ++i) lines = ChatLines::Append(lines, std::to_string(i) + "\r\n");
    EXPECT_TRUE(lines.starts_with("70\r\n") && lines.ends_with("99\r\n")) << lines;
}

}  // namespace
}  // namespace game
