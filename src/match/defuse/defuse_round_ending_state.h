#pragma once

#include "match/timed_match_state.h"
#include "matchdata/round_win_info.h"

namespace game {

class DefuseController;
class TeamGameStatsView;
class WinnersView;

// The end of a round: who has won it, and its best player (MVP). Everybody is paid.
class DefuseRoundEndingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    // The best player of a team in this round: by kills, then assists, then the highest number. Nobody in an
    // empty team.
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

    Ref<DefuseController> controller;
    Ref<TeamGameStatsView> teamStats;
    Ref<WinnersView> winners;
    // Whether searches don't find the room any more.
    bool roomHidden = false;
};

}  // namespace game
