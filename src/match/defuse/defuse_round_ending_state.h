#pragma once

#include "match/timed_match_state.h"
#include "matchdata/player_score_comparer.h"
#include "matchdata/round_win_info.h"

namespace game {

class DefuseController;
class TeamGameStatsView;
class WinnersView;

// Ranks players by what they have done in this round: by kills, then assists, then the highest number.
class RoundMvpComparer : public PlayerScoreComparer {
public:
    explicit RoundMvpComparer(const DefuseController& controller) : controller(controller) {}
    int Compare(const RoomPlayer& x, const RoomPlayer& y) const override;

private:
    const DefuseController& controller;
};

// The end of a round: who has won it, and its best player (MVP). Everybody is paid.
class DefuseRoundEndingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    // The best player of a team in this round, see RoundMvpComparer. Nobody in an empty team.
    RoomPlayer GetMvpPlayer(Team team) const;
    // Why they were the best; empty for nobody.
    static std::string GetMvpText(const RoomPlayer& player, MvpReason reason);

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override;
    void Enter() override;
    void Exit() override;

protected:
    void OnEnter() override;
    void On5SecondsLeft() override;

private:
    RoundWinInfo DecideWinner() const;
    // Writes down the winner and what follows for both teams, in the properties and in those of the best player.
    static void SetRoundWinner(RoomTable& properties, Team winner, const RoomPlayer& mvp, MvpReason reason);

    Ref<DefuseController> controller;
    Ref<TeamGameStatsView> teamStats;
    Ref<WinnersView> winners;
    // Whether searches don't find the room any more.
    bool roomHidden = false;
};

}  // namespace game
