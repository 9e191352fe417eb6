#include "player/movement/player_translation_parameters.h"

namespace game {

void PlayerTranslationParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(speedDefault));
    visit(FIELD(moveDirectionChangeSpeed));
    visit(FIELD(mecanimDirectionChangeSpeed));
    visit(FIELD(walkParameters));
    visit(FIELD(idleParameters));
    visit(FIELD(crouchParameters));
    visit(FIELD(jumpParameters));
    visit(FIELD(characterColliderParameters));
    visit(FIELD(generalCurveTypes));
}

void PlayerTranslationParameters::WalkParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(walkSpeedMultiplier));
    visit(FIELD(defaultAcceleration));
}

void PlayerTranslationParameters::IdleParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(rotationCurve1));
    visit(FIELD(rotationDuration1));
    visit(FIELD(rotationCurve2));
    visit(FIELD(rotationDuration2));
}

void PlayerTranslationParameters::CrouchParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(crouchSpeedMultiplier));
    visit(FIELD(standToCrouchCurve));
}

void PlayerTranslationParameters::JumpParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(upwardSpeedDefualt));
    visit(FIELD(jumpCurve));
    visit(FIELD(landCurve));
    visit(FIELD(minSpeedCurve));
    visit(FIELD(LandDelayCurve));
    visit(FIELD(LandDelayDurationCurve));
    visit(FIELD(LandDelayMultCurve));
    visit(FIELD(MovementStopCurve));
    visit(FIELD(YRotationSpeedCurve));
    visit(FIELD(YRotationSpeedMultCurve));
    visit(FIELD(JumpMoveSpeed));
}

void PlayerTranslationParameters::CharacterColliderParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(centerOnStand));
    visit(FIELD(heightOnStand));
    visit(FIELD(centerOnCrouch));
    visit(FIELD(heightOnCrouch));
}

void PlayerTranslationParameters::GeneralCurveTypes::VisitFields(FieldVisitor& visit) {
    visit(FIELD(curveLinear01));
    visit(FIELD(curveLinear11));
}

}  // namespace game
