#pragma once

#include "match/game_state.h"

namespace game {

// The part of a round in which the bomb ticks, until it has gone off, was defused, or nobody of Ct is left to
// do that.
class DefuseBombPlantedState : public IGameState {
public:
    // Takes the seconds from a defusal to the end of the round.
    explicit DefuseBombPlantedState(double defusedPause) : defusedPause(defusedPause) {}

    uint8_t GetId() const override;
    void Setup(GameController&) override {}
    RoomTable Init() override { return {}; }
    void Enter() override;
    // Updates in every frame.
    Wait GetUpdateInterval() override { return {}; }
    void Update() override {}
    bool IsFinished() override;
    void Exit() override;
    RoomTable GetExitProperties() override { return {}; }

private:
    const double defusedPause;
};

}  // namespace game
