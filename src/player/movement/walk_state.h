#pragma once

#include "player/movement/ground_movement_state.h"

namespace game {

// Walking and running. Lives begin here, and jumps end here.
class WalkState : public GroundMovementState {
public:
    using GroundMovementState::GroundMovementState;

    void OnEnter() override;
    void OnUpdate() override;
};

}  // namespace game
