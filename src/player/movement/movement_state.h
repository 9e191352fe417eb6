#pragma once

#include "player/movement/movement_state_id.h"
#include "player/movement/state_machine.h"

namespace game {

class CharacterMover;
class MovementController;
class MovementStateMachine;
struct MovementBody;
struct MovementInputs;
struct PlayerTranslationParameters;

// One way of moving (walk, idle, crouch, jump). Its OnUpdate works out the body's motion; then the player is
// moved.
class MovementState : public Player::State<MovementStateId> {
public:
    MovementState(MovementStateMachine& machine, MovementController& controller);

protected:
    // The player's clock, in the present step.
    float GetTime() const override;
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
    CharacterMover& characterMover;
};

}  // namespace game
