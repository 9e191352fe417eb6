#include "player/movement/movement_state.h"

#include "player/movement/movement_controller.h"

namespace game {

MovementState::MovementState(MovementStateId id, MovementStateMachine& machine,
                             MovementController& controller)
    : Id(id),
      stateMachine(machine),
      controller(controller),
      body(controller.translationData),
      parameters(controller.TranslationParameters()) {}

float MovementState::Time() const {
    return controller.LocalTime();
}
float MovementState::DeltaTime() const {
    return controller.DeltaTime();
}
const MovementInputs& MovementState::CmdParameters() const {
    return controller.CmdParameters();
}

void MovementState::StandUpright() {
    CharacterMover& mover = *controller.CharacterMover();
    mover.SetHeight(parameters.characterColliderParameters.heightOnStand);
    mover.SetCentre(parameters.characterColliderParameters.centerOnStand);
}

void MovementState::EaseStandCoefficient(float rate) {
    body.standCoefficient += (1 - body.standCoefficient) * Clamp01(rate * DeltaTime());
}

}  // namespace game
