#include "core/texts/localized_texts.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "core/texts/date_time_formatter.h"
#include "engine/assets/localization.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/text/format_text.h"

namespace game {
namespace {

std::vector<std::string> AllKeys() {
    std::vector<std::string> keys;
#define CATEGORY(category)
#define TERM(category, name) keys.push_back(#category "/" #name);
#define CATEGORY_END
#include "core/texts/localized_terms.inc"
#undef CATEGORY
#undef TERM
#undef CATEGORY_END
    return keys;
}

class LocalizedTextsTest : public testing::Test {
protected:
    ~LocalizedTextsTest() override { SetZone("UTC"); }
    void SetZone(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(LocalizedTextsTest, EveryTermHasATextInEveryLanguage) {
    for (const std::string& key : AllKeys()) {
        Localization::SetLanguage("en");
        const std::string english = Localization::Find(key).value_or("");
        EXPECT_NE(english, "") << key;
        for (const std::string& language : Localization::Languages()) {
            Localization::SetLanguage(language);
            const std::string text = Localization::Find(key).value_or("");
            // A language may change the order of the places but leave none out.
            for (const char* place : {"{0}", "{1}", "{2}"}) {
                EXPECT_EQ(text.find(place) != text.npos, english.find(place) != english.npos)
                    << language << " " << key;
            }
            if (language != "en" && english.size() > 5) EXPECT_NE(text, english) << language << " " << key;
        }
    }
}

TEST_F(LocalizedTextsTest, FollowTheLanguage) {
    Localization::SetLanguage("en");
    EXPECT_EQ(LocalizedTexts::Common::Yes(), "Yes");
    Localization::SetLanguage("ru");
    EXPECT_EQ(LocalizedTexts::Common::Yes(), "Да");
    EXPECT_EQ(std::string(LocalizedTexts::SelectregionDialog::Title.Key()), "SelectregionDialog/Title");
    EXPECT_EQ(LocalizedTexts::SelectregionDialog::Title(), "Выберите регион");
    EXPECT_EQ(Term("Common/Nothing")(), "");
}

TEST_F(LocalizedTextsTest, DatesAreAsLongAsTheyNeedToBe) {
    Localization::SetLanguage("en");
    SetZone("UTC");
    constexpr int64_t hour = 3600 * 1000, day = 24 * hour;
    // 1 January 2021, 10:30.
    const int64_t now = 1609459200000 + 10 * hour + hour / 2;
    const int64_t midnight = now - now % day;
    const std::pair<int64_t, const char*> cases[] = {
        {now, "10:30"},
        {midnight, "0:00"},
        {now + day, "10:30"},
        {midnight - 1, "Yesterday"},
        {midnight - day, "Yesterday"},
        {midnight - day - 1, "30 Dec 2020"},
    };
    for (const auto& [time, text] : cases) EXPECT_EQ(DateTimeFormatter::FormatDate(time, now), text) << time;
    EXPECT_EQ(DateTimeFormatter::FormatDate(midnight, midnight + 60 * day), "1 Jan");

    EXPECT_EQ(DateTimeFormatter::FormatDay(DateTimeFormatter::FromUnixMilliseconds(midnight), now), "Today");
    EXPECT_EQ(DateTimeFormatter::FormatDay({2020, 1, 1}, now), "1 January 2020");
    EXPECT_EQ(DateTimeFormatter::FormatTime({2021, 3, 5, 7, 8}), "7:08");
    EXPECT_EQ(DateTimeFormatter::MonthName(13), "Unkown");
    EXPECT_EQ(log.Text(), "error [DateTimeFormatter] Can't localize month (13)\n");

    // This moment is still last year elsewhere, in another language.
    SetZone("EST5");
    Localization::SetLanguage("ru");
    EXPECT_EQ(DateTimeFormatter::FormatDate(midnight - day, midnight + 3 * day), "30 дек 2020");
}

}  // namespace
}  // namespace game
