#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "match/game_state.h"
#include "match/game_state_router.h"

namespace game {

// The state machine of a match: takes a client through its states. The master of the room decides when a
// state has ended and publishes the next one's id; all others follow it. Whoever becomes master goes on from
// the state in which they were.
//
// A state that fails is logged and costs no more than that one call: the match goes on.
class GameStateMachine {
public:
    // ArgumentNullException "listener" when it is missing.
    GameStateMachine(GameStateRouter router, Ref<IGameListener> listener);

    // Adds a state, in place of the one with the same id. InvalidOperationException when no route leads on
    // from it.
    void AddState(std::shared_ptr<IGameState> state);
    // Passes the controller to every state.
    void Setup(GameController& controller);

    // A routine for a component to run, until the match has ended. After a stop it may be run again: it goes
    // on from the state it was in.
    Routine Run();
    // Makes one step at once. Nothing happens outside of a room, before the first state and after the end.
    void Update();
    // Enters a state. An unknown id is logged and changes nothing.
    void GoTo(uint8_t stateId);

    // The present state; null before the first one.
    IGameState* CurrentState() const { return currentState.get(); }

private:
    void GoTo(std::shared_ptr<IGameState> state);
    void ExitState();
    // Whether there is a state to run.
    bool TryStart();
    void GoToFirst();
    void TryRouteNext();
    void RouteNext();

    GameStateRouter router;
    Ref<IGameListener> listener;
    std::map<uint8_t, std::shared_ptr<IGameState>> states;
    std::shared_ptr<IGameState> currentState;
    // The room's state with which no start was possible; -1 for none.
    int failedStart = -1;
    bool isFinished = false;
};

}  // namespace game
