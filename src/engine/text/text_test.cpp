#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/text/base64.h"
#include "engine/text/culture.h"
#include "engine/text/format_text.h"
#include "engine/text/json.h"
#include "engine/text/letter_case.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "engine/text/utf.h"

namespace game {
namespace {

enum class Team { Tr = 1 };
ENUM_NAMES(Team, {"Tr", Team::Tr});

class TextTest : public testing::Test {
protected:
    void Use(const char* culture) { Culture::SetCurrent(Culture::Find(culture)); }
    Client client;
    Client::Scope scope{client};
};

TEST(Base64, IsReadToTheByte) {
    const auto read = [](const char* text) -> std::string {
        const std::optional<std::vector<uint8_t>> bytes = DecodeBase64(text);
        return bytes ? std::string(bytes->begin(), bytes->end()) : "none";
    };
    EXPECT_EQ(read(""), "");
    EXPECT_EQ(read("TWFu"), "Man");
    EXPECT_EQ(read("TWE="), "Ma");
    EXPECT_EQ(read("TQ=="), "M");
    EXPECT_EQ(read("+/+/"), "\xFB\xFF\xBF");
    for (const char* text : {"TWF", "TW=u", "T===", "====", "TWF\n", "TWF-"})
        EXPECT_EQ(read(text), "none") << text;
}

TEST_F(TextTest, NumbersFollowTheirPatterns) {
    const struct {
        float value;
        const char* pattern;
        const char* text;
    } cases[] = {
        {0, "0", "0"},
        {0.4f, "0", "0"},
        {-0.4f, "0", "0"},
        {6.25f, "0.0", "6.3"},
        {-6.25f, "0.0", "-6.3"},
        {4.5f, "0.00", "4.50"},
        {2.675f, "0.00", "2.68"},
        {99.995f, "0.00", "100.00"},
        {0.996f, "0.00", "1.00"},
        {0.05f, "0.0", "0.1"},
        {0.04f, "0.0", "0.0"},
        {12.5f, "0.##", "12.5"},
        {12, "0.##", "12"},
        {0.001f, "0.##", "0"},
        {16777216, "0.##", "16777216"},
        {7, "00", "07"},
        {123, "00", "123"},
        {0.5f, "#.##", ".5"},
        {1e20f, "0", "100000000000000000000"},
        {12.5f, "0.</size>##", "12.</size>5"},
        {12, "0.</size>##", "12</size>"},
        {12.25f, "+0 m", "+12 m"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(ToText(each.value, each.pattern), each.text) << each.value << " " << each.pattern;
    Use("de_DE.UTF-8");
    EXPECT_EQ(ToText(1234.5f, "0.00"), "1234,50");
    EXPECT_EQ(ToText(7.5f), "7,5");
}

TEST_F(TextTest, NumbersHaveAGeneralForm) {
    const std::pair<float, const char*> cases[] = {
        {0, "0"},
        {150, "150"},
        {7.5f, "7.5"},
        {0.1f + 0.2f, "0.3"},
        {1.0f / 3, "0.3333333"},
        {-0.001f, "-0.001"},
        {1234567, "1234567"},
        {1.5e10f, "1.5E+10"},
        {2e-7f, "2E-07"},
        {std::numeric_limits<float>::infinity(), "Infinity"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(ToText(value), text);
    EXPECT_EQ(ToText(0.1), "0.1");
    EXPECT_EQ(ToText(INT64_MIN), "-9223372036854775808");
}

TEST_F(TextTest, TypedNumbersAreReadAsAWhole) {
    const std::pair<const char*, std::optional<int>> wholes[] = {
        {"12", 12},         {" -7\n", -7}, {"+5", 5},   {"2147483647", 2147483647},
        {"2147483648", {}}, {"", {}},      {" ", {}},   {"1 2", {}},
        {"1.0", {}},        {"0x10", {}},  {"+-1", {}},
    };
    for (const auto& [text, value] : wholes) EXPECT_EQ(ParseInt(text), value) << text;

    const std::tuple<const char*, const char*, std::optional<float>> floats[] = {
        {"en", "1,234.5", 1234.5f},
        {"en", " .5 ", 0.5f},
        {"en", "-1e2", -100},
        {"en", "1.2.3", {}},
        {"en", "nan", {}},
        {"en", "inf", {}},
        {"en", "0x1p3", {}},
        {"en", "1e60", {}},
        {"en", "", {}},
        {"en", "5 coins", {}},
        {"en", "--1", {}},
        {"de", "1.234,5", 1234.5f},
        {"ru", "1 234,5", 1234.5f},
        {"ru", "1\u00A0234,5", 1234.5f},
        {"en", "30,5", 30.5f},
        {"en", "1,23,4", {}},
        {"en", "1,234,5", {}},
        {"ru", "30.5", 30.5f},
        {"ru", "1.234", {}},
        {"ru", "12 3", {}},
    };
    for (const auto& [culture, text, value] : floats) {
        Use(culture);
        EXPECT_EQ(ParseFloat(text), value) << culture << " " << text;
    }
    EXPECT_EQ(ParseFloatInvariant("0.25"), 0.25f);
    EXPECT_EQ(ParseBool(" TRUE "), true);
    EXPECT_EQ(ParseBool("false"), false);
    EXPECT_EQ(ParseBool("1"), std::nullopt);
}

TEST_F(TextTest, FormatsFillTheirPlaces) {
    EXPECT_EQ(FormatText("{1} of {0}, {1}", 10, "{0}"), "{0} of 10, {0}");
    EXPECT_EQ(FormatText("{0:0.##} and {1}: {2} {{3}}", 1.234f, Team::Tr, std::optional<std::string>()),
              "1.23 and Tr:  {3}");
    EXPECT_EQ(FormatText("%s %d %n"), "%s %d %n");
    for (const char* bad : {"{1}", "{}", "{", "}", "{0", "{-1}", "{x}"})
        EXPECT_THROW(FormatText(bad, 1), FormatException) << bad;
}

TEST_F(TextTest, LengthsAndCutsCountUnits) {
    const std::string text = "Мaй😀!";
    EXPECT_EQ(TextLength(text), 6);
    EXPECT_EQ(CutText(text, 3), "Мaй");
    EXPECT_EQ(CutText(text, 4), "Мaй");
    EXPECT_EQ(CutText(text, 5), "Мaй😀");
    EXPECT_EQ(CutText(text, 50), text);
    EXPECT_EQ(TextFrom(text, 5), "!");
    // Damaged texts: a lone lead byte, an overlong slash, half a pair.
    EXPECT_EQ(TextLength("\xE2\x82"), 2);
    EXPECT_EQ(TextLength("\xC0\xAF"), 2);
    EXPECT_EQ(TextLength("\xED\xA0\x80"), 3);
}

TEST_F(TextTest, SplitsKeepEmptyParts) {
    using Parts = std::vector<std::string>;
    EXPECT_EQ(SplitText("1,,2,", ','), (Parts{"1", "", "2", ""}));
    EXPECT_EQ(SplitText("", ','), (Parts{""}));
}

TEST_F(TextTest, LettersHaveCapitalsInAllAlphabets) {
    EXPECT_EQ(ToUpper("Élan, привет 1"), "ÉLAN, ПРИВЕТ 1");
    EXPECT_EQ(ToLower("ΑΩ ÇI"), "αω çi");
    Use("tr");
    EXPECT_EQ(ToUpper("iı"), "İI");
    EXPECT_EQ(ToLower("Iİ"), "ıi");
    EXPECT_EQ(ToUpperInvariant("iron"), "IRON");
}

TEST_F(TextTest, JsonIsReadWithItsPlaces) {
    const Json json =
        Json::Parse("{\"a\": [1, -2.5, \"x\\u00e9\", null], // why\n \"b\": {\"c\": true}}", "F.json");
    EXPECT_EQ(json.Find("a")->items[0].integer, 1);
    EXPECT_EQ(json.Find("a")->items[1].number, -2.5);
    EXPECT_EQ(json.Find("a")->items[2].text, "xé");
    EXPECT_TRUE(json.Find("b")->Find("c")->boolean);
    EXPECT_EQ(json.Find("b")->Place(), "F.json:2");
    EXPECT_EQ(json.Find("c"), nullptr);
    for (const std::string& bad : {std::string("{"), std::string("[1,]"), std::string(""),
                                   std::string("{} {}"), std::string(5000, '[')}) {
        EXPECT_THROW(Json::Parse(bad), FormatException);
    }
    std::string text;
    AppendJsonText(text, "\"\\/\n\x01é\xff");
    AppendJsonNumber(text, 0.1f);
    AppendJsonNumber(text, -3.0);
    EXPECT_EQ(text, "\"\\\"\\\\/\\n\\u0001é\uFFFD\"0.1-3.0");
}

}  // namespace
}  // namespace game
