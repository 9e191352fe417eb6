#pragma once

#include "player/movement/movement_state_id.h"
#include "player/movement/state_machine.h"
#include "player/value_blender.h"

namespace game {

class MovementController;

// Walking, standing, crouching and jumping: one of them is on at any time, and decides itself what comes
// next.
class MovementStateMachine : public Player::StateMachine<MovementStateId> {
public:
    // Begins in Walk, without a hook.
    explicit MovementStateMachine(MovementController& controller);

    // Begins a new life: back to Walk without a hook, and no blend is under way.
    void Reset();
    Player::State<MovementStateId>* GetState(MovementStateId id) const override;
    // A number that is no state is logged, and nothing changes.
    void ChangeState(MovementStateId id) override;
    // Takes the player into the air: off the ground with a leap, or because there is no ground any more.
    void Jump();
    void Fall();

    // All states go on with them.
    struct SharedBlenders {
        // How far the leap is, from its beginning to some time after the landing.
        ValueBlender jumpBlender;
        // How upright the player is while they crouch.
        ValueBlender standBlender;
    } blenders;

private:
    template <class S>
    void Add(MovementStateId id);

    MovementController& controller;
};

}  // namespace game
