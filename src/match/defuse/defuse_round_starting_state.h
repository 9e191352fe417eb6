#pragma once

#include "match/timed_match_state.h"

namespace game {

class DefuseController;
class TeamGameStatsView;
class WinnersView;

// A round begins: everybody spawns, buys, and stands still. It waits until both teams have players and
// somebody has the bomb.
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
    // Whoever was drawn never took the bomb: the first of Tr gets it.
    void TryClaimBomb();

    Ref<DefuseController> controller;
    Ref<TeamGameStatsView> teamStats;
    Ref<WinnersView> winners;
    // By this client, in this round.
    bool bombClaimSent = false;
};

}  // namespace game
