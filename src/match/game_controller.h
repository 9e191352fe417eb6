#pragma once

#include <memory>

#include "core/rooms/photon_behavior.h"
#include "match/game_state_machine.h"
#include "modes/game_mode.h"

namespace game {

// The base of every mode's match controller. It owns the states of the match and runs them; the mode says
// which ones there are and which follows which.
class GameController : public PhotonBehavior, public IGameController, public IGameListener {
public:
    uint8_t MaxPlayers() const override { return _maxPlayers; }

    void CreateStateMachine();
    // Begins the match, or goes on with it in a room that the client has come back to.
    void StartStateMachine();
    // When the room is lost.
    void StopStateMachine();
    // Null before the first one.
    IGameState* GetCurrentState() const { return stateMachine ? stateMachine->CurrentState() : nullptr; }
    // Of a match that has begun.
    uint8_t GetCurrentStateId() const;

    // Follows the master at once.
    void OnRoomPropertiesChanged(const RoomTable& changes) override;
    void OnCreate() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    virtual GameStateRouter CreateStateRouter() = 0;
    virtual void CreateStates(GameStateMachine& machine) = 0;

private:
    uint8_t _maxPlayers = 0;

    std::unique_ptr<GameStateMachine> stateMachine;
    RoutineHandle stateRoutine;
};

}  // namespace game
