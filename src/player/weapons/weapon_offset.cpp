#include "player/weapons/weapon_offset.h"

namespace game {

REGISTER_CLASS(WeaponOffset);

void OffsetInfo::VisitFields(FieldVisitor& visit) {
    visit(FIELD(leftArmAnglesStand));
    visit(FIELD(rightArmAnglesStand));
    visit(FIELD(leftArmAnglesCrouch));
    visit(FIELD(rightArmAnglesCrouch));
    visit(FIELD(wDirOnStand));
    visit(FIELD(wDirOnCrouch));
    visit(FIELD(rightHandOffset));
    visit(FIELD(leftHandOffset));
    visit(FIELD(spineOffset));
    visit(FIELD(hipOffset));
    visit(FIELD(spineFPSOffset));
    visit(FIELD(cameraFPSOffset));
}

void HandleOffsetInfo::VisitFields(FieldVisitor& visit) {
    visit(FIELD(rightHandTransform));
    visit(FIELD(leftHandTransform));
}

void WeaponOffset::VisitFields(FieldVisitor& visit) {
    visit(FIELD(offsetInfo));
    visit(FIELD(handleOffsetInfo));
}

}  // namespace game
