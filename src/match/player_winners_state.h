#pragma once

#include "match/timed_match_state.h"

namespace game {

class WinnersView;

// The best players, up to three, in modes in which everybody fights for themselves.
class PlayerWinnersState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override;
    void Enter() override;
    void Update() override {}
    void Exit() override {}

protected:
    void OnEnter() override {}
    void OnExit() override {}

private:
    Ref<GameController> gameController;
    Ref<WinnersView> winnersView;
};

}  // namespace game
