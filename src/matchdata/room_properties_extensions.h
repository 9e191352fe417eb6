#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/world/team.h"
#include "matchdata/round_outcome.h"
#include "matchdata/round_win_info.h"
#include "matchdata/winners_podium.h"
#include "net/game_search.h"
#include "room/room.h"

namespace game {

// What is true of a whole match, kept in the room's properties. Its maker writes the first ones, and the
// master all others: mostly a state of the match puts them into the table that it publishes when it is
// entered or left.
//
// Times are seconds of RoomClient::Time. Unless it says otherwise an absent value reads as 0, and one that
// must be there throws InvalidOperationException. A value of a wrong type throws InvalidCastException.
struct RoomPropertiesExtensions {
    // --- since the room was made ---

    // The names of mode and level. These two and the region must be there.
    static std::string GetGameModeName(const Room& room);
    static std::string GetLevelName(const Room& room);
    static std::string GetRegion(const Room& room);
    static SandboxFilter GetSandboxFilter(const Room& room);
    static GameType GetGameType(const Room& room);
    static int GetSessionId(const Room& room);

    // --- the course of the match ---

    // The number of the match's state, see GameStateId.
    static uint8_t GetGameState(const Room& room);
    // The number of the state, the same for everybody at each point of the room's order: None while the
    // master's change is on its way.
    static uint8_t GetSettledGameState(const Room& room);
    static void SetGameState(RoomTable& batch, uint8_t state);
    static bool HasTime(const Room& room);
    // When the present timed state began; must be there.
    static double GetTime(const Room& room);
    static void SetTime(RoomTable& batch, double time);
    static int GetRound(const Room& room);
    static void SetRound(RoomTable& batch, int round);
    // When the round began. Until the master has told, the time of the first question.
    static double GetRoundStartTime(Room& room);
    static void SetRoundStartTime(RoomTable& batch, double time);

    static int GetTeamScore(const Room& room, Team team);
    // The key of a team's score: "CtScore".
    static std::string GetScoreKey(Team team);
    // Puts a score into the batch that is one more than the room has now.
    static void AddScore(RoomTable& batch, Team team);
    // Changes a score at once.
    static void AddScore(Room& room, Team team, int delta);
    // How many rounds a team has lost in a row.
    static int GetConsecutiveLosses(const Room& room, Team team);
    // Counts a lost round: one more for the loser, none for the others.
    static void AddConsecutiveLoss(RoomTable& batch, Team loser);

    // How the last round ended; must be there.
    static RoundWinInfo GetWinTeam(const Room& room);
    static void SetWinTeam(RoomTable& batch, const RoundWinInfo& info);

    // --- its end ---

    // The players as they stood at the end, whoever has left since; must be there.
    static std::vector<RoomPlayer> GetFinalPlayers(const Room& room);
    static void SetFinalPlayers(RoomTable& batch, const std::vector<RoomPlayer>& players);
    // Whether players have won, each for themselves, and not a team.
    static bool HasWinPlayers(const Room& room);
    // The best of the final players; must be there.
    static WinnersPodium GetWinPlayers(const Room& room);
    static void SetWinPlayers(RoomTable& batch, const WinnersPodium& podium);
    static bool HasFinalWinTeam(const Room& room);
    // Who has won the match; must be there.
    static RoundOutcome GetFinalWinTeam(const Room& room);
    static void SetFinalWinTeam(RoomTable& batch, const RoundOutcome& outcome);
    // The best player of the match; nobody when there is none, or when they have left.
    static RoomPlayer GetMvpPlayer(const Room& room);
    static void SetMvpPlayer(RoomTable& batch, const RoomPlayer& player);
    // The room in which the players go on together; must be there.
    static bool HasNextRoomId(const Room& room);
    static std::string GetNextRoomId(const Room& room);
    static void SetNextRoomId(RoomTable& batch, std::string id);
};

}  // namespace game
