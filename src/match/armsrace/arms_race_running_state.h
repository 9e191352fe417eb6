#pragma once

#include "match/game_state.h"

namespace game {

class ArmsRaceController;

// The fight of an arms race. It has no time: it ends when somebody is past the last rung.
class ArmsRaceRunningState : public IGameState {
public:
    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override { return {}; }
    void Enter() override;
    Wait GetUpdateInterval() override { return Wait::EndOfFrame(); }
    void Update() override {}
    bool IsFinished() override;
    void Exit() override {}
    RoomTable GetExitProperties() override { return {}; }

private:
    Ref<ArmsRaceController> armsRace;
};

}  // namespace game
