#pragma once

#include <memory>

#include "player/movement/movement_state.h"
#include "player/value_blender.h"

namespace game {

class JumpState;

// Walking, standing, crouching and jumping: one of them is on at any time, and decides itself what comes
// next.
class MovementStateMachine {
public:
    // Begins in Walk, without a hook.
    explicit MovementStateMachine(MovementController& controller);
    ~MovementStateMachine();

    // Begins a new life: back to Walk without a hook, and no blend is under way.
    void Reset();
    // Leaves the present state and enters the other one. The same one is left and entered as well. A number
    // that is no state is logged, and nothing changes.
    void ChangeState(MovementStateId id);
    // Takes the player into the air: off the ground with a leap, or because there is no ground any more.
    void Jump();
    void Fall();

    MovementState& Current() const { return *current; }
    // The state before; none before the first change.
    const MovementState* Previous() const { return previous; }

    // How far the leap is, from its beginning to some time after the landing: all states go on with it.
    ValueBlender jumpBlender;
    // How upright the player is while they crouch.
    ValueBlender standBlender;

private:
    MovementController& controller;
    std::unique_ptr<MovementState> states[4];
    JumpState* jumpState;
    MovementState* current;
    MovementState* previous = nullptr;
};

}  // namespace game
