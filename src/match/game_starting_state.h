#pragma once

#include "match/timed_match_state.h"

namespace game {

class GameStateView;

// The countdown before the fight. Players look about, but neither move nor fire.
class GameStartingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Update() override;
    void Exit() override;

private:
    Ref<GameStateView> stateView;
};

}  // namespace game
