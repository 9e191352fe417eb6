#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/stats/orvex_player_stats.h"
#include "engine/base/task.h"

namespace game {

class PlayerStatsRemoteEventListener;
class PlayerStatsRemoteService;
class RpcClient;

// The statistics of the signed-in player.
class OrvexPlayerStatsService : public OrvexService<OrvexPlayerStatsService> {
public:
    explicit OrvexPlayerStatsService(RpcClient& client);
    ~OrvexPlayerStatsService() override;

    // The statistics: one object for good, empty before the first load.
    const std::shared_ptr<OrvexPlayerStats> Stats = std::make_shared<OrvexPlayerStats>();
    // Raised when the back end has changed statistics.
    OrvexEvent<> OnStatsUpdatedEvent;

    // Operations on the values are those of Stats.
    int32_t StatCount() const { return Stats->Count(); }
    int32_t GetIntStat(const std::string& apiName) const { return Stats->GetIntStat(apiName); }
    float GetFloatStat(const std::string& apiName) const { return Stats->GetFloatStat(apiName); }
    void SetIntStat(const std::string& apiName, int32_t value) { Stats->SetIntStat(apiName, value); }
    void SetFloatStat(const std::string& apiName, float value) { Stats->SetFloatStat(apiName, value); }
    void SetIntStatToCache(const std::string& apiName, int32_t value) {
        Stats->SetIntStatToCache(apiName, value);
    }
    void SetFloatStatToCache(const std::string& apiName, float value) {
        Stats->SetFloatStatToCache(apiName, value);
    }
    void IncrementStat(const std::string& apiName) { Stats->IncrementStat(apiName); }
    void UpdateAvgRateStat(const std::string& apiName, float countThisSession, double sessionLength) {
        Stats->UpdateAvgRateStat(apiName, countThisSession, sessionLength);
    }
    bool HasChanges() const { return Stats->HasChanges(); }

    // The statistics of another player.
    Task<std::shared_ptr<OrvexPlayerStats>> GetPlayerStats(const std::string& playerId);
    // Sends what is pending. It stays so when that fails, also over the end of the session.
    Task<> StoreStats();
    // Resets the statistics, on the back end only.
    Task<> ResetStats();
    // Asks nothing: the back end doesn't count them.
    void GetNumberOfCurrentPlayers() {}

    void Load() override;
    void PostLoad() override;
    void BindEvents() override;
    void UnbindEvents() override;

private:
    RpcClient& client;
    const std::unique_ptr<PlayerStatsRemoteService> remote;
    const std::shared_ptr<PlayerStatsRemoteEventListener> listener;
    std::vector<OrvexPlayerStat> loaded;
    std::atomic<bool> isLoading{false};
    // The player whose statistics they are.
    std::string playerId;
};

}  // namespace game
