/*
 * Reads and stores players' statistics with a time limit. Each public operation runs as a task of
 * OrvexGameServerApi, turns its data into messages or back, and hands its remote call to TryFor,
 * which repeats it while the connection fails. The reads ignore the failure that TryFor returns
 * and so end with an empty list; storing throws it again, so that it reaches whoever waits for the
 * task.
 */
#include "backend/services/gameserver/orvex_game_server_stats_service.h"

#include <chrono>
#include <thread>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/remote/game_server_stats_remote_service.h"

namespace game {

namespace {

using Proto = schema::player_stats::PlayerStats;

// Without a connection a call fails at once; this keeps the tries from taking a whole core.
constexpr std::chrono::milliseconds pause{10};

// Makes the call until it gets through. The last failure of the connection when it never did, none without
// any time.
template <class Call>
std::exception_ptr TryFor(int32_t timeoutMillis, const Call& call) {
    // No time counts as no failure: reads come back empty and storing ends normally, without a
    // call.
    if (timeoutMillis <= 0) return nullptr;
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(timeoutMillis);
    std::exception_ptr failure;
    // The check comes last, so even 1 ms gives one try. With 30 ms and calls that fail at once
    // there are at most three, since each is followed by a pause of at least 10 ms. A running call
    // isn't cut short, so the whole may take longer than the timeout.
    do {
        try {
            call();
            return nullptr;
        } catch (const ConnectionFailedException&) {
            // Only a failed connection is kept and tried again. Whatever else the call throws
            // leaves TryFor at once.
            failure = std::current_exception();
        }
        std::this_thread::sleep_for(pause);
    } while (std::chrono::steady_clock::now() < end);
    return failure;
}

std::vector<OrvexGameServerPlayerStat> ToOriginal(const Proto& proto) {
    std::vector<OrvexGameServerPlayerStat> stats;
    for (const auto& stat : proto.stats()) stats.push_back({stat.name(), stat.storeint(), stat.storefloat()});
    return stats;
}

Proto ToProto(const OrvexGameServerPlayerStats& stats) {
    Proto proto;
    proto.set_playerid(stats.PlayerId);
    for (const OrvexGameServerPlayerStat& stat : stats.Stats) {
        auto* value = proto.add_stats();
        value->set_name(stat.Name);
        value->set_storeint(stat.IntValue);
        value->set_storefloat(stat.FloatValue);
    }
    return proto;
}

}  // namespace

OrvexGameServerStatsService::OrvexGameServerStatsService(RpcClient& client)
    : remote(std::make_unique<GameServerStatsRemoteService>(&client)) {}

OrvexGameServerStatsService::~OrvexGameServerStatsService() = default;

Task<std::vector<OrvexGameServerPlayerStat>> OrvexGameServerStatsService::GetPlayerStats(
    const std::string& playerId, int32_t timeoutMillis, const std::vector<std::string>& apiNames) {
    return OrvexGameServerApi::Instance().Async([=, this] {
        std::vector<OrvexGameServerPlayerStat> stats;
        TryFor(timeoutMillis, [&] {
            const std::vector<Proto> found = remote->GetPlayersStats({playerId}, apiNames);
            // Thrown from within the call, but not a failure of the connection, so it ends the
            // tries and reaches the caller.
            if (found.empty()) throw ArgumentOutOfRangeException("playerId", playerId);
            stats = ToOriginal(found[0]);
        });
        return stats;
    });
}

Task<std::vector<OrvexGameServerPlayerStats>> OrvexGameServerStatsService::GetPlayersStats(
    const std::vector<std::string>& playerIds, int32_t timeoutMillis,
    const std::vector<std::string>& apiNames) {
    return OrvexGameServerApi::Instance().Async([=, this] {
        std::vector<OrvexGameServerPlayerStats> stats;
        TryFor(timeoutMillis, [&] {
            for (const Proto& proto : remote->GetPlayersStats(playerIds, apiNames)) {
                // The remote call is over before the first push_back. A try that fails there has
                // added nothing, and the next one can't bring a player twice.
                stats.push_back({proto.playerid(), ToOriginal(proto)});
            }
        });
        return stats;
    });
}

Task<> OrvexGameServerStatsService::StorePlayersStats(
    const std::vector<OrvexGameServerPlayerStats>& playersStats, int32_t timeoutMillis) {
    return OrvexGameServerApi::Instance().Async([=, this] {
        std::vector<Proto> protos;
        // Converted once, before the tries; each of them sends the same messages.
        for (const OrvexGameServerPlayerStats& stats : playersStats) protos.push_back(ToProto(stats));
        const std::exception_ptr failure = TryFor(timeoutMillis, [&] { remote->StoreStats(protos); });
        if (failure) std::rethrow_exception(failure);
    });
}

}  // namespace game
