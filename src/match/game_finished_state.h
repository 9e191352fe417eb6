#pragma once

#include "match/timed_match_state.h"

namespace game {

class StatisticsView;

// Turns the scoreboard into the final result, from what the state before has left in the room. It is over at
// once: the board goes on in the last screens.
class GameFinishedState : public TimedMatchState {
public:
    // The duration is a second, whatever the mode says.
    explicit GameFinishedState(double) : TimedMatchState(1) {}

    uint8_t GetId() const override;
    void Setup(game::GameController& controller) override;
    void Enter() override;

protected:
    void OnEnter() override {}
    void OnExit() override {}
    const Ref<game::GameController>& GameController() const { return gameController; }

private:
    Ref<game::GameController> gameController;
    Ref<StatisticsView> statisticsView;
};

}  // namespace game
