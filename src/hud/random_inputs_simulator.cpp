#include "hud/random_inputs_simulator.h"

#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "player/player_inputs.h"

namespace game {

REGISTER_CLASS(RandomInputsSimulator);

void RandomInputsSimulator::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_aimAngleChangeDuration));
    visit(FIELD(_moveDirectionChangeDuration));
}

void RandomInputsSimulator::OnStart() {
    lastAimChangeTime = lastMoveChangeTime = Time::Now();
}

void RandomInputsSimulator::OnFrame() {
    const float now = Time::Now();
    previousAimAngles = aimAngles;
    aimAngles = Vector2::Lerp(aimAngles, targetAimAngles, Time::Delta() * 10);
    if (now - lastAimChangeTime > _aimAngleChangeDuration) {
        lastAimChangeTime = now;
        targetAimAngles.x = float(Random::Range(-30, 30));
        targetAimAngles.y = float(Random::Range(0, 360));
    }
    moveDirection = Vector2::Lerp(moveDirection, targetMoveDirection, Time::Delta() * 5);
    if (now - lastMoveChangeTime > _moveDirectionChangeDuration) {
        lastMoveChangeTime = now;
        targetMoveDirection.x = float(Random::Range(-1, 1));
        targetMoveDirection.y = float(Random::Range(-1, 1));
    }
    firing = Random::Range(0, 100) > 80;
}

PlayerInputs RandomInputsSimulator::GetPlayerInputs() const {
    if (*Mind) return (*Mind)();
    const Vector2 direction = moveDirection.Normalized();
    PlayerInputs inputs;
    inputs.AimDelta = aimAngles - previousAimAngles;
    inputs.Horizontal = direction.x;
    inputs.Vertical = direction.y;
    inputs.Fire = firing;
    return inputs;
}

}  // namespace game
