#pragma once

#include "engine/base/error.h"
#include "match/game_state.h"
#include "matchdata/game_state_id.h"

namespace game {

// The end of a match: there is no further state. Nothing but its entry is ever asked for.
class NullMatchState : public IGameState {
public:
    uint8_t GetId() const override { return GameStateId::End; }
    void Setup(GameController&) override {}
    RoomTable Init() override { return {}; }
    void Enter() override {}
    Wait GetUpdateInterval() override { throw NotImplementedException("GetUpdateInterval"); }
    void Update() override { throw NotImplementedException("Update"); }
    bool IsFinished() override { throw NotImplementedException("IsFinished"); }
    void Exit() override { throw NotImplementedException("Exit"); }
    RoomTable GetExitProperties() override { throw NotImplementedException("GetExitProperties"); }
};

}  // namespace game
