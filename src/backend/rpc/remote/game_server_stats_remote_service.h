/*
 * Typed calls that let a game server read and store player statistics. Reads name the players and
 * the statistics wanted, and stores send back the same PlayerStats type that the read for several
 * players returns.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/player_stats_message.pb.h"

namespace game {

// Statistics of several players, for a game server.
class GameServerStatsRemoteService : public RpcService {
public:
    explicit GameServerStatsRemoteService(RpcClient* client)
        : RpcService("GameServerStatsRemoteService", client) {}

    RpcMethod<std::vector<schema::player_stats::PlayerStats>(std::vector<std::string> playerIds,
                                                             std::vector<std::string> apiNames)>
        GetPlayersStats{this, "getPlayersStats"};
    // Takes no separate player ids, so the entries themselves have to tell whose they are.
    RpcMethod<void(std::vector<schema::player_stats::PlayerStats> stats)> StoreStats{this, "storeStats"};
    // For one player, and returns Stats rather than a list of PlayerStats.
    RpcMethod<schema::player_stats::Stats(std::string playerId, std::vector<std::string> apiNames)> GetStats{
        this, "getStats"};
};

}  // namespace game
