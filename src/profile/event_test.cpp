#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "core/texts/date_time_formatter.h"
#include "inventory/inventory_test.h"
#include "profile/event_profile_manager.h"

namespace game {
namespace {

class EventTest : public InventoryTest {
protected:
    EventTest() {
        stats = Add<OrvexPlayerStatsService>();
        stats->Stats->SetStats({{.Name = "event_2years_score"}});
        Add<OrvexStorageService>();
        backEnd.Answer(&GameSettingsRemoteService::GetGameSettings, [this] { return MakeSettings(); });
        settings = Add<OrvexSettingsService>();
        InventoryManager::Init();
    }
    std::vector<schema::game_settings::GameSetting> MakeSettings() const {
        std::vector<schema::game_settings::GameSetting> all;
        for (const auto& [key, value] : texts) {
            all.emplace_back().set_key(key);
            all.back().set_value(value);
        }
        return all;
    }
    const Ref<EventProfileManager>& Start(int64_t hoursLeft) {
        texts["event_2years_end_date_android"] =
            std::to_string(DateTimeFormatter::NowUnixSeconds() + hoursLeft * 3600 + 60);
        settings->Load();
        EventProfileManager::Init();
        return EventProfileManager::Instance();
    }
    void SetScore(int score) { stats->SetIntStatToCache("event_2years_score", score); }

    std::map<std::string, std::string> texts{{"event_2years_capture_the_flag_k", "1.5"},
                                             {"event_2years_sniper_duel_k", "2"},
                                             {"event_2years_rampage_k", "1.0"}};
    Ref<OrvexPlayerStatsService> stats;
    Ref<OrvexSettingsService> settings;
};

TEST_F(EventTest, EachStepTakesOneMatchMore) {
    const Ref<EventProfileManager>& event = Start(23);
    EXPECT_FALSE(event->IsEventActive());
    const int steps[] = {0, 300, 700, 1200, 1800};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(event->GetScoreByIndex(i), steps[i]);

    const int last = event->GetEventCompeteScore();
    struct Case {
        int score, from, to;
    };
    for (const Case& row : {Case{0, 0, 300}, Case{299, 0, 300}, Case{300, 300, 700}, Case{last, last, 0}}) {
        SetScore(row.score);
        int from = -1, to = -1;
        event->GetScoreInterval(from, to);
        EXPECT_EQ(std::pair(from, to), std::pair(row.from, row.to)) << row.score;
    }
    EXPECT_EQ(event->GetGameModeScore("CaptureTheFlag", 7), 10);
    EXPECT_THROW(event->GetGameModeScore("DeathMatch", 7), NotSupportedException);
}

TEST_F(EventTest, ARewardThatWasGivenIsRemembered) {
    std::string stored;
    backEnd.Answer(&StorageRemoteService::WriteFile,
                   [&](const std::string& name, const std::vector<uint8_t>& file) {
                       stored = name + " " + std::string(file.begin(), file.end());
                   });
    const Ref<EventProfileManager>& event = Start(49);
    EXPECT_EQ(event->GetDaysLeft(), 2);
    EXPECT_EQ(event->GetFreePassState(0), EventGiveItemState::ReadyForOpen);
    EXPECT_EQ(event->GetGoldPassState(1), EventGiveItemState::Closed);
    // This back end gives nothing for it.
    const auto task = event->OpenItem(event->GetFreePassItems()[0]);
    while (!task.IsCompleted()) client.Queue().Run();
    EXPECT_TRUE(task.IsFaulted());
    EXPECT_EQ(event->GetFreePassState(0), EventGiveItemState::Opened);
    EXPECT_EQ(stored, R"(event_2years_receipts {"_executedReceipts":["EVENT_2YEARS_FREE_0"]})");
}

TEST_F(EventTest, SettingsWithoutAMultiplierEndIt) {
    texts.erase("event_2years_rampage_k");
    EXPECT_THROW(Start(49), FormatException);
}

}  // namespace
}  // namespace game
