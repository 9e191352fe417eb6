#pragma once

#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "core/texts/date_time_formatter.h"
#include "inventory/inventory_test.h"
#include "profile/event_profile_manager.h"

namespace game {

// Clients whose back end has the two-years event.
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

}  // namespace game
