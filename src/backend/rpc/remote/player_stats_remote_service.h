#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/player_stats_message.pb.h"

namespace game {

// Statistics and achievements.
class PlayerStatsRemoteService : public RpcService {
public:
    explicit PlayerStatsRemoteService(RpcClient* client) : RpcService("PlayerStatsRemoteService", client) {}

    RpcMethod<void()> ResetStats{this, "resetAllStats"};
    RpcMethod<schema::player_stats::Stats(std::string playerId)> GetPlayerStats{this, "getPlayerStats"};
    RpcMethod<schema::player_stats::Stats()> GetStats{this, "getStats"};
    RpcMethod<void(std::vector<schema::player_stats::StorePlayerStat> storeStats,
                   std::vector<schema::player_stats::StoreAchievement> storeAchievements)>
        StoreStats{this, "storeStats"};
    RpcMethod<std::vector<schema::player_stats::PlayerStat>(std::optional<int32_t> historicDays)>
        GetGlobalStats{this, "getGlobalStats"};
};

}  // namespace game
