#include "backend/rpc/remote/analytics_remote_service.h"
#include "backend/rpc/remote/game_server_stats_remote_service.h"
#include "backend/rpc/remote/player_stats_remote_event_listener.h"
#include "backend/rpc/remote/player_stats_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/content.h"
#include "localbackend/limits.h"
#include "localbackend/players.h"
#include "localbackend/services.h"

namespace game {

namespace {

using schema::player_stats::PlayerStat;
using schema::player_stats::Stats;
using schema::player_stats::StorePlayerStat;

// Every statistic that players have, by name; all are whole numbers.
using Names = std::set<std::string>;

// "{mode}_kills" stands for one name with each of the texts in "mode".
void AddNames(const Json& file, const std::string& pattern, Names& names) {
    const size_t begin = pattern.find('{');
    if (begin == std::string::npos) {
        names.insert(pattern);
        return;
    }
    const size_t end = pattern.find('}');
    for (const Json& text : Member(file, pattern.substr(begin + 1, end - begin - 1)).items) {
        AddNames(file, pattern.substr(0, begin) + text.text + pattern.substr(end + 1), names);
    }
}

Stats ReadStats(Database& data, const Names& names, PlayerId player) {
    std::map<std::string, int32_t> values;
    for (const auto& [name, value] :
         data.All<std::string, int32_t>("SELECT name, value FROM stat WHERE player = ?", player))
        values[name] = value;
    Stats stats;
    for (const std::string& name : names) {
        PlayerStat& stat = *stats.add_stat();
        stat.set_name(name);
        stat.set_intvalue(values[name]);
    }
    return stats;
}

// The wanted names that there are.
Names Known(const Names& names, const std::vector<std::string>& wanted) {
    Names known(wanted.begin(), wanted.end());
    std::erase_if(known, [&](const std::string& name) { return !names.contains(name); });
    return known;
}

void Store(Database& data, const Names& names, PlayerId player, const StorePlayerStat& stat) {
    if (!names.contains(stat.name())) throw InvalidArgumentRpcException();
    data.Run("INSERT OR REPLACE INTO stat VALUES (?, ?, ?)", player, stat.name(), stat.storeint());
}

void AddPlayerCalls(BackEnd& backEnd, const Names& names) {
    Database& data = backEnd.Data();
    backEnd.ForPlayers(&PlayerStatsRemoteService::GetStats,
                       [&data, names](PlayerId player) { return ReadStats(data, names, player); });
    backEnd.ForPlayers(&PlayerStatsRemoteService::GetPlayerStats,
                       [&backEnd, names](PlayerId, const std::string& id) {
                           return ReadStats(backEnd.Data(), names, FindPlayer(backEnd, id));
                       });
    backEnd.ForPlayers(
        &PlayerStatsRemoteService::StoreStats,
        [&data, names](PlayerId player, const std::vector<StorePlayerStat>& stats, const auto&) {
            for (const StorePlayerStat& stat : stats) Store(data, names, player, stat);
        });
    backEnd.ForPlayers(&PlayerStatsRemoteService::ResetStats,
                       [&](PlayerId player) { data.Run("DELETE FROM stat WHERE player = ?", player); });
    // Sums over all players; no history is kept, so the number of days changes nothing.
    backEnd.ForPlayers(
        &PlayerStatsRemoteService::GetGlobalStats, [&](PlayerId, const std::optional<int32_t>&) {
            std::vector<PlayerStat> sums;
            for (const auto& [name, sum] :
                 data.All<std::string, int64_t>("SELECT name, sum(value) FROM stat GROUP BY name")) {
                PlayerStat& stat = sums.emplace_back();
                stat.set_name(name);
                stat.set_intvalue(int32_t(std::min<int64_t>(sum, INT32_MAX)));
            }
            return sums;
        });
}

void AddGameServerCalls(BackEnd& backEnd, const Names& names) {
    backEnd.ForGameServers(&GameServerStatsRemoteService::GetStats,
                           [&backEnd, names](const std::string& id, const std::vector<std::string>& wanted) {
                               return ReadStats(backEnd.Data(), Known(names, wanted),
                                                FindPlayer(backEnd, id));
                           });
    backEnd.ForGameServers(
        &GameServerStatsRemoteService::GetPlayersStats,
        [&backEnd, names](const std::vector<std::string>& ids, const std::vector<std::string>& wanted) {
            const Names known = Known(names, wanted);
            std::vector<schema::player_stats::PlayerStats> all;
            for (const std::string& id : ids) {
                schema::player_stats::PlayerStats& player = all.emplace_back();
                player.set_playerid(id);
                const Stats read = ReadStats(backEnd.Data(), known, FindPlayer(backEnd, id));
                for (const PlayerStat& stat : read.stat()) {
                    StorePlayerStat& value = *player.add_stats();
                    value.set_name(stat.name());
                    value.set_storeint(stat.intvalue());
                }
            }
            return all;
        });
    backEnd.ForGameServers(&GameServerStatsRemoteService::StoreStats,
                           [&backEnd, names](const std::vector<schema::player_stats::PlayerStats>& all) {
                               for (const auto& player : all) {
                                   const PlayerId id = FindPlayer(backEnd, player.playerid());
                                   std::vector<PlayerStat> updated;
                                   for (const StorePlayerStat& stat : player.stats()) {
                                       Store(backEnd.Data(), names, id, stat);
                                       PlayerStat& pushed = updated.emplace_back();
                                       pushed.set_name(stat.name());
                                       pushed.set_intvalue(stat.storeint());
                                   }
                                   backEnd.Push(id, &PlayerStatsRemoteEventListener::OnStatsUpdated, updated);
                               }
                           });
}

}  // namespace

void AddStatistics(BackEnd& backEnd, const std::string& content) {
    Database& data = backEnd.Data();
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS stat (
        player INTEGER NOT NULL REFERENCES player, name TEXT NOT NULL, value INTEGER NOT NULL, PRIMARY KEY (player, name)))");
    data.MakeTable(
        "CREATE TABLE IF NOT EXISTS event (category TEXT, name TEXT, value INTEGER NOT NULL, PRIMARY KEY "
        "(category, name))");

    Names names;
    const Json file = ReadContent(content, "statistics.jsonc");
    for (const Json& pattern : Member(file, "statistics").items) AddNames(file, pattern.text, names);
    AddPlayerCalls(backEnd, names);
    AddGameServerCalls(backEnd, names);

    backEnd.ForSignedIn(&AnalyticsRemoteService::Event,
                        [&](BackEnd::Session&, const std::vector<schema::analytics::UserEvent>& events) {
                            for (const auto& event : events) {
                                if (event.category().size() + event.event().size() > maxNameBytes) continue;
                                data.Run(R"(INSERT INTO event SELECT ?1, ?2, ?3
                                    WHERE EXISTS (SELECT 1 FROM event WHERE category = ?1 AND name = ?2)
                                        OR (SELECT count(*) FROM event) < ?5 ON CONFLICT DO UPDATE SET
                                    value = CASE WHEN ?4 THEN value + ?3 ELSE ?3 END)",
                                         event.category(), event.event(), event.value(), event.increment(),
                                         maxEventKinds);
                            }
                        });
}

}  // namespace game
