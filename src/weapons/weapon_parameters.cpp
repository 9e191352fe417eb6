#include "weapons/weapon_parameters.h"

#include "engine/assets/localization.h"
#include "engine/graphics/sprite.h"

namespace game {

void WeaponSprites::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_icon));
    visit(FIELD(_line));
}

void WeaponThrowPhysParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_throwRotation));
    visit(FIELD(_throwOffset));
    visit(FIELD(_throwVelocity));
    visit(FIELD(_throwAngularVelocity));
    visit(FIELD(_dropVelocity));
    visit(FIELD(_dropAngularVelocity));
}

void WeaponHitDelayParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_minHitAffect));
    visit(FIELD(_maxHitAffect));
    visit(FIELD(_hitDuration));
    visit(FIELD(_hitAffectDuration));
}

REGISTER_CLASS(WeaponParameters);

std::string WeaponParameters::DisplayName() const {
    return Localization::Find(_displayName).value_or(_displayName);
}

void WeaponParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_id));
    visit(FIELD(_displayName));
    visit(FIELD(_cost));
    visit(FIELD(_movementRate));
    visit(FIELD(_sprites));
    visit(FIELD(_fixScale));
    visit(FIELD(_dropBoxCollider));
    visit(FIELD(_throwParameters));
    visit(FIELD(_inspectable));
    visit(FIELD(_inspectableBonus));
    visit(FIELD(_hitDelayParameters));
    visit(FIELD(_customAnimationName));
    visit(FIELD(_customAnimationWeaponId));
    visit(FIELD(_weaponTeam));
}

}  // namespace game
