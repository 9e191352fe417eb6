#include "profile/event_test.h"

#include "backend/rpc/rpc_error.h"

namespace game {
namespace {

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

TEST_F(EventTest, ARewardIsTakenOnceTheBackEndHasGivenIt) {
    std::string stored;
    backEnd.Answer(&StorageRemoteService::WriteFile,
                   [&](const std::string& name, const std::vector<uint8_t>& file) {
                       stored = name + " " + std::string(file.begin(), file.end());
                   });
    const Ref<EventProfileManager>& event = Start(49);
    EXPECT_EQ(event->GetDaysLeft(), 2);
    EXPECT_EQ(event->GetGoldPassState(1), EventGiveItemState::Closed);
    const auto take = [&](const std::function<schema::inventory::ExchangeResult()>& answer) {
        backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                       [answer](const std::string&, const std::vector<schema::currency::CurrencyAmount>&,
                                const std::vector<int32_t>&) { return answer(); });
        const auto task = event->OpenItem(event->GetFreePassItems()[0]);
        while (!task.IsCompleted()) client.Queue().Run();
        return task;
    };
    EXPECT_TRUE(take([]() -> schema::inventory::ExchangeResult {
                    throw InventoryItemNotFoundRpcException();
                }).IsFaulted());
    EXPECT_EQ(event->GetFreePassState(0), EventGiveItemState::ReadyForOpen);
    EXPECT_EQ(stored, "");

    // The answer to the first request was lost.
    EXPECT_FALSE(take([]() -> schema::inventory::ExchangeResult {
                     throw RecipeExecutionIntervalRpcException();
                 }).Result());
    EXPECT_EQ(event->GetFreePassState(0), EventGiveItemState::Opened);
    EXPECT_EQ(stored, R"(event_2years_receipts {"_executedReceipts":["EVENT_2YEARS_FREE_0"]})");
}

TEST_F(EventTest, SettingsWithoutAMultiplierEndIt) {
    texts.erase("event_2years_rampage_k");
    EXPECT_THROW(Start(49), FormatException);
}

}  // namespace
}  // namespace game
