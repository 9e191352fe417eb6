#include "player/movement/movement_state_machine.h"

#include "engine/base/log.h"
#include "player/movement/crouch_state.h"
#include "player/movement/idle_state.h"
#include "player/movement/jump_state.h"
#include "player/movement/movement_controller.h"
#include "player/movement/walk_state.h"

namespace game {

MovementStateMachine::MovementStateMachine(MovementController& controller) : controller(controller) {
    Add<WalkState>(MovementStateId::Walk);
    Add<IdleState>(MovementStateId::Idle);
    Add<CrouchState>(MovementStateId::Crouch);
    Add<JumpState>(MovementStateId::Jump);
    Reset();
}

template <class S>
void MovementStateMachine::Add(MovementStateId id) {
    States.push_back(std::make_unique<S>(*this, controller));
    States.back()->Id = id;
}

void MovementStateMachine::Reset() {
    blenders = {};
    Current = GetState(MovementStateId::Walk);
    blenders.jumpBlender.SetCurve(controller.TranslationParameters().generalCurveTypes.curveLinear11.id, 0.1f,
                                  controller.LocalTime());
}

Player::State<MovementStateId>* MovementStateMachine::GetState(MovementStateId id) const {
    for (const auto& state : States) {
        if (state->Id == id) return state.get();
    }
    return nullptr;
}

void MovementStateMachine::ChangeState(MovementStateId id) {
    Player::State<MovementStateId>* const next = GetState(id);
    if (!next) return Log::Error("MovementStateMachine", "State Instance Not Found");
    Previous = Current;
    Current = next;
    Previous->Exit();
    Current->Enter();
}

void MovementStateMachine::Jump() {
    ChangeState(MovementStateId::Jump);
    static_cast<JumpState*>(GetState(MovementStateId::Jump))->SetPhase(JumpState::Phase::Starting);
}

void MovementStateMachine::Fall() {
    ChangeState(MovementStateId::Jump);
    static_cast<JumpState*>(GetState(MovementStateId::Jump))->SetPhase(JumpState::Phase::Landing);
}

}  // namespace game
