#pragma once

#include "match/timed_match_state.h"

namespace game {

// The fight, in modes that have one of a fixed time. Everybody spawns at its beginning.
class PlayingState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Update() override;
    void Exit() override;

protected:
    void OnExit() override {}
    void On10SecondsLeft() override;

private:
    Ref<GameController> gameController;
    // Nobody shall come for the last minutes.
    bool isRoomHidden = false;
};

}  // namespace game
