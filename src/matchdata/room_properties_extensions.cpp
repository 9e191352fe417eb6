#include "matchdata/room_properties_extensions.h"

#include "matchdata/current_room.h"
#include "matchdata/game_state_id.h"
#include "net/room_property_keys.h"
#include "room/room_client.h"
#include "room/room_protocol.h"

namespace game {

namespace {

using Keys = RoomPropertyKeys;

// The properties that only matches have.
constexpr const char* timeKey = "Time";                      // double
constexpr const char* roundKey = "Round";                    // int32
constexpr const char* roundStartTimeKey = "RoundStartTime";  // double
constexpr const char* nextRoomKey = "next_room_id";          // text
constexpr const char* finalPlayersKey = "FinalPlayers";      // table of tables, by the player's number
constexpr const char* winPlayersKey = "WinPlayers";          // numbers
constexpr const char* finalWinTeamKey = "FinalWinTeam";      // table of isDraw, isGiveUp, team
constexpr const char* winTeamKey = "WinTeam";                // table of team, mvpPlayer, mvpCode
constexpr const char* mvpPlayerKey = "MvpPlayer";            // int32

// A part of the table, or the value itself where that is an enumeration.
template <class T>
decltype(auto) Require(const RoomTable& table, const char* key, const char* failure) {
    const RoomValue* found = table.Find(key);
    if (!found) throw InvalidOperationException(failure);
    return found->As<T>();
}

// An entry of a table that is never there without it.
template <class T>
decltype(auto) Entry(const RoomTable& table, const char* key) {
    return Require<T>(table, key, key);
}

std::string LossesKey(Team team) {
    return ToText(team) + "CoLosses";
}

}  // namespace

// --- since the room was made ---

std::string RoomPropertiesExtensions::GetGameModeName(const Room& room) {
    return Require<std::string>(room.Properties(), Keys::GameMode, "GameMode is null");
}

std::string RoomPropertiesExtensions::GetLevelName(const Room& room) {
    return Require<std::string>(room.Properties(), Keys::Level, "LevelName is null");
}

std::string RoomPropertiesExtensions::GetRegion(const Room& room) {
    return Require<std::string>(room.Properties(), Keys::Region, "Region is null");
}

SandboxFilter RoomPropertiesExtensions::GetSandboxFilter(const Room& room) {
    return SandboxFilter(room.Properties().Get(Keys::SandboxFilter, 0));
}

GameType RoomPropertiesExtensions::GetGameType(const Room& room) {
    return GameType(room.Properties().Get(Keys::GameType, 0));
}

int RoomPropertiesExtensions::GetSessionId(const Room& room) {
    return room.Properties().Get(Keys::SessionId, 0);
}

// --- the course of the match ---

uint8_t RoomPropertiesExtensions::GetGameState(const Room& room) {
    return room.Properties().Get(Keys::GameState, uint8_t(0));
}

uint8_t RoomPropertiesExtensions::GetSettledGameState(const Room& room) {
    return room.IsSettled(Keys::GameState) ? GetGameState(room) : GameStateId::None;
}

void RoomPropertiesExtensions::SetGameState(RoomTable& batch, uint8_t state) {
    batch.Set(Keys::GameState, state);
}

bool RoomPropertiesExtensions::HasTime(const Room& room) {
    return room.Properties().Has(timeKey);
}

double RoomPropertiesExtensions::GetTime(const Room& room) {
    return Require<double>(room.Properties(), timeKey, "Time is null");
}

void RoomPropertiesExtensions::SetTime(RoomTable& batch, double time) {
    batch.Set(timeKey, time);
}

int RoomPropertiesExtensions::GetRound(const Room& room) {
    return room.Properties().Get(roundKey, 0);
}

void RoomPropertiesExtensions::SetRound(RoomTable& batch, int round) {
    batch.Set(roundKey, round);
}

double RoomPropertiesExtensions::GetRoundStartTime(Room& room) {
    if (!room.Properties().Has(roundStartTimeKey))
        room.LocalProperties().Set(roundStartTimeKey, RoomClient::Current().Time());
    return room.Properties().Get(roundStartTimeKey, 0.0);
}

void RoomPropertiesExtensions::SetRoundStartTime(RoomTable& batch, double time) {
    batch.Set(roundStartTimeKey, time);
}

int RoomPropertiesExtensions::GetTeamScore(const Room& room, Team team) {
    return room.Properties().Get(GetScoreKey(team), 0);
}

std::string RoomPropertiesExtensions::GetScoreKey(Team team) {
    return ToText(team) + "Score";
}

void RoomPropertiesExtensions::AddScore(RoomTable& batch, Team team) {
    batch.Set(GetScoreKey(team), GetTeamScore(CurrentRoom(), team) + 1);
}

void RoomPropertiesExtensions::AddScore(Room& room, Team team, int delta) {
    room.SetProperties({{GetScoreKey(team), GetTeamScore(room, team) + delta}});
}

int RoomPropertiesExtensions::GetConsecutiveLosses(const Room& room, Team team) {
    return room.Properties().Get(LossesKey(team), 0);
}

void RoomPropertiesExtensions::AddConsecutiveLoss(RoomTable& batch, Team loser) {
    batch.Set(LossesKey(loser), GetConsecutiveLosses(CurrentRoom(), loser) + 1);
    batch.Set(LossesKey(TeamUtils::GetOpposite(loser)), 0);
}

RoundWinInfo RoomPropertiesExtensions::GetWinTeam(const Room& room) {
    const auto& info = Require<RoomTable>(room.Properties(), winTeamKey, "Can't retrive WinTeam, is empty");
    return {Entry<Team>(info, "team"), room.FindPlayer(Entry<int32_t>(info, "mvpPlayer")),
            Entry<MvpReason>(info, "mvpCode")};
}

void RoomPropertiesExtensions::SetWinTeam(RoomTable& batch, const RoundWinInfo& info) {
    batch.Set(winTeamKey, RoomTable{{"team", info.Team},
                                    {"mvpPlayer", info.MvpPlayer ? info.MvpPlayer.Number() : 0},
                                    {"mvpCode", info.MvpCode}});
}

// --- its end ---

std::vector<RoomPlayer> RoomPropertiesExtensions::GetFinalPlayers(const Room& room) {
    const auto& stored =
        Require<RoomTable>(room.Properties(), finalPlayersKey, "Can't retrive final players, is empty");
    const int local = room.LocalPlayer().Number();
    std::vector<RoomPlayer> players;
    for (const RoomEntry& entry : stored) {
        const int number = entry.key.Number();
        players.push_back(RoomPlayer::Detached(number, entry.value.As<RoomTable>(), number == local));
    }
    return players;
}

void RoomPropertiesExtensions::SetFinalPlayers(RoomTable& batch, const std::vector<RoomPlayer>& players) {
    RoomTable stored;
    for (const RoomPlayer& player : players) {
        RoomTable properties = player.AllProperties();
        properties.Set(userIdKey, player.UserId());
        stored.Set(player.Number(), std::move(properties));
    }
    batch.Set(finalPlayersKey, std::move(stored));
}

bool RoomPropertiesExtensions::HasWinPlayers(const Room& room) {
    return room.Properties().Has(winPlayersKey);
}

WinnersPodium RoomPropertiesExtensions::GetWinPlayers(const Room& room) {
    const auto& numbers =
        Require<RoomInts>(room.Properties(), winPlayersKey, "Can't retrive WinPlayers, is empty");
    const std::vector<RoomPlayer> players = GetFinalPlayers(room);
    std::vector<RoomPlayer> winners;
    for (const int32_t number : numbers) {
        const auto winner = std::find_if(players.begin(), players.end(),
                                         [&](const RoomPlayer& player) { return player.Number() == number; });
        if (winner == players.end())
            throw InvalidOperationException("A winner is not among the final players");
        winners.push_back(*winner);
    }
    return WinnersPodium(std::move(winners));
}

void RoomPropertiesExtensions::SetWinPlayers(RoomTable& batch, const WinnersPodium& podium) {
    RoomInts numbers;
    for (const RoomPlayer& player : podium.Players()) numbers.push_back(player.Number());
    batch.Set(winPlayersKey, std::move(numbers));
}

bool RoomPropertiesExtensions::HasFinalWinTeam(const Room& room) {
    return room.Properties().Has(finalWinTeamKey);
}

RoundOutcome RoomPropertiesExtensions::GetFinalWinTeam(const Room& room) {
    const auto& outcome =
        Require<RoomTable>(room.Properties(), finalWinTeamKey, "Can't retrive FinalWinTeam, is empty");
    return {Entry<bool>(outcome, "isDraw"), Entry<bool>(outcome, "isGiveUp"), Entry<Team>(outcome, "team")};
}

void RoomPropertiesExtensions::SetFinalWinTeam(RoomTable& batch, const RoundOutcome& outcome) {
    batch.Set(finalWinTeamKey,
              RoomTable{{"isDraw", outcome.IsDraw}, {"isGiveUp", outcome.IsGiveUp}, {"team", outcome.Team}});
}

RoomPlayer RoomPropertiesExtensions::GetMvpPlayer(const Room& room) {
    return room.FindPlayer(room.Properties().Get(mvpPlayerKey, 0));
}

void RoomPropertiesExtensions::SetMvpPlayer(RoomTable& batch, const RoomPlayer& player) {
    batch.Set(mvpPlayerKey, player ? RoomValue(player.Number()) : RoomValue());
}

bool RoomPropertiesExtensions::HasNextRoomId(const Room& room) {
    return room.Properties().Has(nextRoomKey);
}

std::string RoomPropertiesExtensions::GetNextRoomId(const Room& room) {
    return Require<std::string>(room.Properties(), nextRoomKey, "NextRoomName is null");
}

void RoomPropertiesExtensions::SetNextRoomId(RoomTable& batch, std::string id) {
    batch.Set(nextRoomKey, std::move(id));
}

}  // namespace game
