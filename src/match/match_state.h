#pragma once

#include "match/game_state.h"

namespace game {

// The base of nearly all states: the music stops when it is entered and when it is left.
class MatchState : public IGameState {
public:
    void Enter() override { OnEnter(); }
    void Exit() override { OnExit(); }

protected:
    virtual void OnEnter();
    virtual void OnExit();
};

}  // namespace game
