#include "player/movement/movement_state.h"

#include "player/movement/movement_controller.h"

namespace game {

MovementState::MovementState(MovementStateMachine& machine, MovementController& controller)
    : stateMachine(machine),
      controller(controller),
      body(controller.translationData),
      parameters(controller.TranslationParameters()),
      characterMover(*controller.CharacterMover()) {}

float MovementState::GetTime() const {
    return controller.LocalTime();
}
float MovementState::DeltaTime() const {
    return controller.DeltaTime();
}
const MovementInputs& MovementState::CmdParameters() const {
    return controller.CmdParameters();
}

void MovementState::StandUpright() {
    characterMover.SetHeight(parameters.characterColliderParameters.heightOnStand);
    characterMover.SetCentre(parameters.characterColliderParameters.centerOnStand);
}

void MovementState::EaseStandCoefficient(float rate) {
    body.standCoefficient += (1 - body.standCoefficient) * Clamp01(rate * DeltaTime());
}

}  // namespace game
