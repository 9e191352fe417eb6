#pragma once

#include "match/match_state.h"

namespace game {

class GameStateView;
class StatisticsView;

// Waits until there is somebody in each team.
class WaitingForPlayersState : public MatchState {
public:
    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override { return {}; }
    void Enter() override;
    Wait GetUpdateInterval() override { return Wait::Seconds(0.5f); }
    void Update() override {}
    bool IsFinished() override;
    void Exit() override;
    RoomTable GetExitProperties() override { return {}; }

private:
    Ref<GameStateView> stateView;
    Ref<StatisticsView> statisticsView;
};

}  // namespace game
