#pragma once

#include "match/timed_match_state.h"

namespace game {

class DefuseController;
class TeamGameStatsView;
class WinnersView;

// The beginning of a round (freeze time, buy time): everybody spawns, buys, and stands still. It waits until
// both teams have players and somebody has the bomb.
class DefuseRoundStartingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override;
    void Enter() override;
    void Update() override;
    bool IsFinished() override;
    void Exit() override;

private:
    // Gives the bomb to the first of Tr when whoever was drawn never took it.
    void TryClaimBomb();

    Ref<DefuseController> controller;
    Ref<TeamGameStatsView> teamStats;
    Ref<WinnersView> winners;
    // Whether this client has asked for the bomb in this round.
    bool bombClaimSent = false;
};

}  // namespace game
