#include "profile/event_profile_manager.h"

#include "backend/rpc/rpc_error.h"
#include "backend/services/analytics/orvex_analytics.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/assets/resource_loader.h"
#include "core/log/tagged_logger.h"
#include "core/texts/date_time_formatter.h"
#include "engine/text/number_text.h"
#include "inventory/inventory_manager.h"
#include "modes/game_mode.h"

namespace game {

static constexpr const char* receiptsFile = "event_2years_receipts";
static constexpr const char* scoreStat = "event_2years_score";
static constexpr int64_t secondsPerDay = 24 * 60 * 60;

namespace {

struct Event2YearsReceipts {
    std::vector<std::string> _executedReceipts;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(_executedReceipts)); }
};

float GetFloatSetting(const std::string& name) {
    const std::string text = OrvexSettingsService::Instance()->GetSetting(name).value_or("");
    const std::optional<float> value = ParseFloatInvariant(text);
    if (!value) throw FormatException("Setting " + name + " can't be \"" + text + "\"");
    return *value;
}

}  // namespace

void EventProfileManager::OnInit() {
    captureTheFlagK = GetFloatSetting("event_2years_capture_the_flag_k");
    sniperDuelK = GetFloatSetting("event_2years_sniper_duel_k");
    rampageK = GetFloatSetting("event_2years_rampage_k");
    const int64_t end = OrvexSettingsService::Instance()->GetIntSetting("event_2years_end_date_android", 0);
    daysLeft = int((end - DateTimeFormatter::NowUnixSeconds()) / secondsPerDay);
    parameters = ResourceLoader::Load<Event2YearsParameters>("Parameters/Event2YearsParameters");
    LoadReceipts();
}

void EventProfileManager::LoadReceipts() {
    try {
        const auto stored = store.Load<Event2YearsReceipts>(receiptsFile, {});
        executedReceipts = {stored._executedReceipts.begin(), stored._executedReceipts.end()};
    } catch (const std::exception& failure) {
        LoggerOf<EventProfileManager>().Error(failure);
    }
}

Task<> EventProfileManager::SaveReceipts() {
    return store.SaveAsync(receiptsFile,
                           Event2YearsReceipts{{executedReceipts.begin(), executedReceipts.end()}});
}

int EventProfileManager::GetPlayerScore() const {
    return OrvexPlayerStatsService::Instance()->GetIntStat(scoreStat);
}

int EventProfileManager::GetScoreByIndex(int index) const {
    if (index <= 0) return 0;
    return parameters->AvgScorePerMatch() * (index * parameters->MatchCount() + index * (index - 1) / 2);
}

void EventProfileManager::GetScoreInterval(int& from, int& to) const {
    from = to = 0;
    for (int i = 0; i < int(GetFreePassItems().size()); ++i) {
        const int threshold = GetScoreByIndex(i);
        if (GetPlayerScore() < threshold) {
            to = threshold;
            return;
        }
        from = threshold;
    }
}

EventGiveItemState EventProfileManager::GetState(const std::vector<EventGiveItem>& pass, int index) const {
    if (GetPlayerScore() < GetScoreByIndex(index)) return EventGiveItemState::Closed;
    return executedReceipts.contains(pass.at(index).Receipt()) ? EventGiveItemState::Opened
                                                               : EventGiveItemState::ReadyForOpen;
}

bool EventProfileManager::IsEventMode(std::string_view gameMode) {
    return gameMode == GameModeNames::Rampage || gameMode == GameModeNames::CaptureTheFlag ||
           gameMode == GameModeNames::SniperDuel;
}

int EventProfileManager::GetGameModeScore(const std::string& gameMode, int score) const {
    const std::pair<const char*, float> multipliers[] = {{GameModeNames::Rampage, rampageK},
                                                         {GameModeNames::CaptureTheFlag, captureTheFlagK},
                                                         {GameModeNames::SniperDuel, sniperDuelK}};
    for (const auto& [mode, multiplier] : multipliers) {
        if (gameMode == mode) return int(multiplier * float(score));
    }
    throw NotSupportedException("Unsupported game mode " + gameMode);
}

Task<> EventProfileManager::SaveMatch(std::string gameMode, int eventScore) {
    const Ref<OrvexPlayerStatsService> stats = OrvexPlayerStatsService::Instance();
    stats->SetIntStat(scoreStat, GetPlayerScore() + eventScore);
    // Players' clients have none so far.
    if (const Ref<OrvexAnalytics> analytics = OrvexAnalytics::Instance())
        analytics->SendEventValue(scoreStat, gameMode, eventScore);
    co_await stats->StoreStats();
}

Task<std::shared_ptr<OrvexInventoryItem>> EventProfileManager::OpenItem(EventGiveItem item) {
    std::shared_ptr<const OrvexInventoryResult> result;
    try {
        result = co_await InventoryManager::Instance()->ExecuteReceipt(item.Receipt());
    } catch (const RecipeExecutionIntervalRpcException&) {
        // The back end gives it only once: an earlier answer was lost on its way.
    }
    executedReceipts.insert(item.Receipt());
    co_await SaveReceipts();
    if (!result) co_return nullptr;
    co_return result->InventoryItems.at(0);
}

}  // namespace game
