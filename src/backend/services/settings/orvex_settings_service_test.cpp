/*
 * Runs the settings service against a faked back end that answers with a single setting, whose
 * text each case swaps before loading again. The typed getters are checked for the value they read
 * and for the line they log when they fall back to the default. The end covers unloading: a map
 * handed out earlier outlives it, while lookups find nothing.
 */
#include "backend/services/settings/orvex_settings_service.h"

#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/services/fake_back_end.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using SettingsServiceTest = ServiceTest;

TEST_F(SettingsServiceTest, ValuesThatDontReadGiveTheDefaultAndALine) {
    std::string text;
    backEnd.Answer(&GameSettingsRemoteService::GetGameSettings, [&] {
        std::vector<schema::game_settings::GameSetting> settings(1);
        settings[0].set_key("a");
        settings[0].set_value(text);
        // Differs from each expected number, so a getter that took this field instead of the text
        // would fail.
        settings[0].set_intvalue(77);
        return settings;
    });
    const Ref<OrvexSettingsService> settings = Add<OrvexSettingsService>();
    // 3000000000 is beyond int32_t and falls back, while -2147483648 is the lowest value that
    // fits.
    const std::pair<std::string, int> numbers[] = {
        {"5", 5},   {" +7 ", 7}, {"-3\n", -3}, {"abc", -1},        {"", -1},
        {"5x", -1}, {"+-5", -1}, {"1 2", -1},  {"3000000000", -1}, {"-2147483648", -2147483647 - 1}};
    for (const auto& [value, expected] : numbers) {
        text = value;
        settings->Load();
        EXPECT_EQ(settings->GetIntSetting("a", -1), expected) << value;
        EXPECT_EQ(log->Take().size(), expected == -1) << value;
    }
    const std::pair<std::string, bool> flags[] = {
        {"True", true}, {" TRUE", true}, {"false", false}, {"1", true}, {"0", true}};
    for (const auto& [value, expected] : flags) {
        text = value;
        settings->Load();
        EXPECT_EQ(settings->GetBoolSetting("a", true), expected) << value;
    }

    EXPECT_THAT(log->Take(), ElementsAre("FormatException: Setting a has an unusable value: 1",
                                         "FormatException: Setting a has an unusable value: 0"));

    const auto held = settings->GetSettings();
    settings->Unload();
    EXPECT_EQ(held->size(), 1u);
    EXPECT_FALSE(settings->ContainsSetting("a"));
    EXPECT_EQ(settings->GetSetting("a"), std::nullopt);
    EXPECT_EQ(settings->GetIntSetting("a", 3), 3);
    // An absent setting gives the default without a line, unlike one that doesn't read.
    EXPECT_THAT(log->Take(), IsEmpty());
}

}  // namespace
}  // namespace game
