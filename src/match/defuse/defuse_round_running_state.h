#pragma once

#include "match/timed_match_state.h"

namespace game {

class DefuseController;
class TeamGameStatsView;

// The fight of a round, until the bomb is planted, a team is dead, or the time is over.
class DefuseRoundRunningState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Update() override;
    bool IsFinished() override;
    void Exit() override;

protected:
    void OnExit() override;
    void On10SecondsLeft() override;

private:
    Ref<DefuseController> controller;
    Ref<TeamGameStatsView> teamStats;
};

}  // namespace game
