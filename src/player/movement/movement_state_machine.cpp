#include "player/movement/movement_state_machine.h"

#include "core/log/tagged_logger.h"
#include "player/movement/crouch_state.h"
#include "player/movement/idle_state.h"
#include "player/movement/jump_state.h"
#include "player/movement/movement_controller.h"
#include "player/movement/walk_state.h"

namespace game {

MovementStateMachine::MovementStateMachine(MovementController& controller) : controller(controller) {
    auto jump = std::make_unique<JumpState>(MovementStateId::Jump, *this, controller);
    jumpState = jump.get();
    states[0] = std::make_unique<WalkState>(MovementStateId::Walk, *this, controller);
    states[1] = std::make_unique<IdleState>(MovementStateId::Idle, *this, controller);
    states[2] = std::make_unique<CrouchState>(MovementStateId::Crouch, *this, controller);
    states[3] = std::move(jump);
    Reset();
}

MovementStateMachine::~MovementStateMachine() = default;

void MovementStateMachine::Reset() {
    jumpBlender = {};
    standBlender = {};
    jumpBlender.SetCurve(controller.TranslationParameters().generalCurveTypes.curveLinear11.id, 0.1f,
                         controller.LocalTime());
    current = states[0].get();
}

void MovementStateMachine::ChangeState(MovementStateId id) {
    for (const std::unique_ptr<MovementState>& next : states) {
        if (next->Id != id) continue;
        MovementState& left = *current;
        previous = current;
        current = next.get();
        left.OnExit();
        next->EnterTime = next->Time();
        next->OnEnter();
        return;
    }
    LoggerOf<MovementStateMachine>().Error("State Instance Not Found");
}

void MovementStateMachine::Jump() {
    ChangeState(MovementStateId::Jump);
    jumpState->SetPhase(JumpState::Phase::Starting);
}

void MovementStateMachine::Fall() {
    ChangeState(MovementStateId::Jump);
    jumpState->SetPhase(JumpState::Phase::Landing);
}

}  // namespace game
