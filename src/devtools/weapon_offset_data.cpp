/*
 * Names the stored fields of the offsets and of the tool for finding them; both let their base
 * class visit its fields first. The tool's Instance isn't among them, as OnCreate sets it anew.
 */
#include "devtools/weapon_offset_data.h"

#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(WeaponOffsetData);
REGISTER_CLASS(WeaponOffsetHelperTool);

void WeaponOffsetData::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(wDirOnStand));
    visit(FIELD(wDirOnCrouch));
    visit(FIELD(rightHandOffset));
    visit(FIELD(leftHandOffset));
    visit(FIELD(spineOffset));
    visit(FIELD(hipOffset));
    visit(FIELD(spineFPSOffset));
    visit(FIELD(cameraFPSOffset));
    visit(FIELD(additveOffsetData));
}

void WeaponOffsetHelperTool::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(playerController));
    visit(FIELD(isBoneVisualization));
}

}  // namespace game
