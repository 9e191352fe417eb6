#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/world/team.h"
#include "engine/objects/routine.h"
#include "room/room_player.h"

namespace game {

struct RoomMessageInfo;

// What the players of a match know of each other (team, kills, deaths, score, money, ping), kept in their
// properties. A player's own client writes them, and the master their "mvp": the change is there when the
// call returns, and everybody gets it. An absent value reads as none, 0 or false; one of a wrong type throws
// InvalidCastException.
struct PlayerPropertiesExtensions {
    using Players = std::vector<RoomPlayer>;

    // The player's team; None also for a number that stands for no team.
    static Team GetTeam(const RoomPlayer& player);
    // The team of whoever sent a call, as it was then: the same for all clients, whenever they came.
    static Team GetSendersTeam(const RoomMessageInfo& call);
    // Changes the player's team. Sends nothing when they are in it already.
    static void SetTeam(const RoomPlayer& player, Team team);

    static int GetMoney(const RoomPlayer& player) { return Get(player, "money"); }
    static void SetMoney(const RoomPlayer& player, int value) { Set(player, "money", value); }
    static void AddMoney(const RoomPlayer& player, int delta) { Add(player, "money", delta); }

    static int GetScore(const RoomPlayer& player) { return Get(player, "score"); }
    static void AddScore(const RoomPlayer& player, int delta) { Add(player, "score", delta); }
    static void ResetScore(const RoomPlayer& player) { Set(player, "score", 0); }

    // Kills, assists and deaths. Those of the round are counted beside those of the match.
    static int GetKills(const RoomPlayer& player) { return Get(player, "kills"); }
    static void AddKill(const RoomPlayer& player) { Add(player, "kills", 1); }
    static void ResetKills(const RoomPlayer& player) { Set(player, "kills", 0); }
    static int GetRoundKills(const RoomPlayer& player) { return Get(player, "round_kills"); }
    static void AddRoundKill(const RoomPlayer& player) { Add(player, "round_kills", 1); }
    static void ResetRoundKills(const RoomPlayer& player) { Set(player, "round_kills", 0); }
    static int GetAssists(const RoomPlayer& player) { return Get(player, "assists"); }
    static void AddAssist(const RoomPlayer& player) { Add(player, "assists", 1); }
    static void ResetAssists(const RoomPlayer& player) { Set(player, "assists", 0); }
    static int GetRoundAssists(const RoomPlayer& player) { return Get(player, "round_assists"); }
    static void AddRoundAssist(const RoomPlayer& player) { Add(player, "round_assists", 1); }
    static void ResetRoundAssists(const RoomPlayer& player) { Set(player, "round_assists", 0); }
    static int GetDeaths(const RoomPlayer& player) { return Get(player, "death"); }
    static void AddDeath(const RoomPlayer& player) { Add(player, "death", 1); }
    static void ResetDeaths(const RoomPlayer& player) { Set(player, "death", 0); }
    // How many rounds they were the most valuable player in.
    static int GetMvp(const RoomPlayer& player) { return Get(player, "mvp"); }
    static void AddMvp(const RoomPlayer& player) { Add(player, "mvp", 1); }

    // The ping: the round trip to the room's server, in milliseconds.
    static int GetPing(const RoomPlayer& player) { return Get(player, "ping"); }
    // Keeps the local player's ping up to date, for ever.
    static Routine UpdatePingRoutine();

    // --- who they are, set when they enter a match ---

    // The player's picture, as a file.
    static std::optional<RoomBytes> GetAvatar(const RoomPlayer& player);
    static void SetAvatar(const RoomPlayer& player, RoomBytes picture) {
        Set(player, "avatar", std::move(picture));
    }
    // The number of the badge's inventory definition; 0 for none.
    static int GetBadgeId(const RoomPlayer& player) { return Get(player, "badgeId"); }
    static void SetBadgeId(const RoomPlayer& player, int id) { Set(player, "badgeId", id); }
    static bool HasBadge(const RoomPlayer& player) { return GetBadgeId(player) != 0; }
    // The player's id at the back end.
    static std::string GetUid(const RoomPlayer& player) {
        return player.Properties().Get("uid", std::string());
    }
    static void SetUid(const RoomPlayer& player, std::string uid) { Set(player, "uid", std::move(uid)); }
    static bool IsBot(const RoomPlayer& player) { return player.Properties().Get("bot", false); }
    static void SetBot(const RoomPlayer& player, bool value) { Set(player, "bot", value); }
    static bool IsHuman(const RoomPlayer& player) { return !IsBot(player); }
    static bool IsFromLobby(const RoomPlayer& player) { return player.Properties().Get("from_lobby", false); }
    static void SetFromLobby(const RoomPlayer& player, bool value) { Set(player, "from_lobby", value); }

    // --- who has hurt them since they spawned: every client keeps its own log, and nothing of it is sent ---

    static void AddHitDamage(const RoomPlayer& victim, const RoomPlayer& shooter, int damage);
    // The damage that a player has taken by the shooter's number, in the order of their first hits.
    static RoomTable& GetHitsLog(const RoomPlayer& player);
    static int GetDamageFrom(const RoomPlayer& victim, const RoomPlayer& shooter);
    // The assistant of a kill: among those who did at least so much, the killer aside, the one who did least;
    // among equals the first. Nobody when there is none, or when they have left.
    static RoomPlayer GetAssistsPlayer(const RoomPlayer& victim, const RoomPlayer& killer, int minDamage);
    static void ClearHitsLog(const RoomPlayer& player) { GetHitsLog(player).Clear(); }

    // --- among players, keeping their order ---

    static Players GetByTeam(const Players& players, Team team, bool excludeCurrentPlayer);
    static Players GetWithTeam(const Players& players);
    static int GetCtPlayersCount(const Players& players);
    static int GetTrPlayersCount(const Players& players);
    // The players in order, the best first; see PlayerScoreComparer.
    static Players OrderByScore(const Players& players);
    // Whether nobody of a team lives; true also when the team has nobody.
    static bool IsAllDead(const Players& players, Team team);

private:
    static int Get(const RoomPlayer& player, std::string_view key) { return player.Properties().Get(key, 0); }
    static void Set(const RoomPlayer& player, const char* key, RoomValue value) {
        player.SetProperties({{key, std::move(value)}});
    }
    static void Add(const RoomPlayer& player, const char* key, int delta) {
        // A master who lies may have set any number.
        const int64_t sum = int64_t(Get(player, key)) + delta;
        Set(player, key, int32_t(std::clamp<int64_t>(sum, INT32_MIN, INT32_MAX)));
    }
};

}  // namespace game
