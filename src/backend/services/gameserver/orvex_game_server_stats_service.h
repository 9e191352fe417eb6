#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/service.h"
#include "engine/base/task.h"

namespace game {

class GameServerStatsRemoteService;
class RpcClient;

// A value; the statistic's type tells which one counts.
struct OrvexGameServerPlayerStat {
    std::string Name;
    int32_t IntValue = 0;
    float FloatValue = 0;
};

struct OrvexGameServerPlayerStats {
    std::string PlayerId;
    std::vector<OrvexGameServerPlayerStat> Stats;
};

// The statistics of the players on a game server. While the back end can't be reached, every operation tries
// again for as long as timeoutMillis allows; then there is nothing to read, and storing fails. Without any
// time none makes a call.
class OrvexGameServerStatsService : public OrvexService<OrvexGameServerStatsService> {
public:
    explicit OrvexGameServerStatsService(RpcClient& client);
    ~OrvexGameServerStatsService() override;

    // ArgumentOutOfRangeException when the back end doesn't know the player.
    Task<std::vector<OrvexGameServerPlayerStat>> GetPlayerStats(const std::string& playerId,
                                                                int32_t timeoutMillis,
                                                                const std::vector<std::string>& apiNames);
    Task<std::vector<OrvexGameServerPlayerStats>> GetPlayersStats(const std::vector<std::string>& playerIds,
                                                                  int32_t timeoutMillis,
                                                                  const std::vector<std::string>& apiNames);
    Task<> StorePlayersStats(const std::vector<OrvexGameServerPlayerStats>& playersStats,
                             int32_t timeoutMillis);
    Task<> StorePlayerStats(const OrvexGameServerPlayerStats& playerStats, int32_t timeoutMillis) {
        return StorePlayersStats({playerStats}, timeoutMillis);
    }

    void Load() override {}

private:
    const std::unique_ptr<GameServerStatsRemoteService> remote;
};

}  // namespace game
