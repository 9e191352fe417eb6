#pragma once

#include "player/movement/movement_state_id.h"

namespace game {

class CharacterMover;
class MovementController;
class MovementStateMachine;
class Object;
struct MovementBody;
struct MovementInputs;
struct PlayerTranslationParameters;

// One way of moving (walk, idle, crouch, jump). Its machine calls the hooks; a hook may change the state, and
// what stands behind that call in the hook still runs. The state keeps what it knows from one visit to the
// next.
class MovementState {
public:
    MovementState(MovementStateId id, MovementStateMachine& machine, MovementController& controller);
    virtual ~MovementState() = default;

    const MovementStateId Id;
    // The player's clock, in the present step.
    float Time() const;
    float EnterTime = 0;
    float TimeInState() const { return Time() - EnterTime; }

    // The state begins: EnterTime is now, and the machine's Previous is the state before.
    virtual void OnEnter() {}
    // The state ends: the machine's Current is the next one already.
    virtual void OnExit() {}
    // Called once each step: works out the body's motion. Then the player is moved.
    virtual void OnUpdate() {}
    // Called after the move. A state that was entered in this step begins with this one.
    virtual void OnPostUpdate() {}

protected:
    // The length of the present step, in seconds.
    float DeltaTime() const;
    const MovementInputs& CmdParameters() const;

    // Gives the capsule the form for standing.
    void StandUpright();
    // Goes the nth part of the way to being upright in a second.
    void EaseStandCoefficient(float rate);

    MovementStateMachine& stateMachine;
    MovementController& controller;
    MovementBody& body;
    const PlayerTranslationParameters& parameters;
};

}  // namespace game
