#pragma once

#include "match/timed_match_state.h"

namespace game {

class GameStateView;

// The warmup: some seconds before the fight, unless all have come before. What was done in them doesn't
// count.
class WarmupState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    Wait GetUpdateInterval() override { return Wait::Seconds(0.05f); }
    void Update() override;
    bool IsFinished() override;
    void Exit() override;

protected:
    void OnEnter() override;
    void OnExit() override;
    void On10SecondsLeft() override;

private:
    Ref<GameStateView> stateView;
    Ref<GameController> gameController;
};

}  // namespace game
