#include "player/grenades/grenade_effect_parameters.h"

#include "engine/graphics/sprite.h"
#include "engine/render/material.h"
#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(GrenadeEffectParameters);

void GrenadeSkinGradient::VisitFields(FieldVisitor& visit) {
    visit(FIELD(gradient));
    visit(FIELD(material));
    visit(FIELD(inventoryId));
}

void FlashbangEffect::CurveByAngle::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_angle));
    visit(FIELD(_curve));
    visit(FIELD(_duration));
}

void FlashbangEffect::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_enabled));
    visit(FIELD(_texture));
    visit(FIELD(_curvesByAngle));
    visit(FIELD(_distanceMultiplierCurve));
    visit(FIELD(_screenShotMultiplier));
}

void SmokeEffect::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_enabled));
    visit(FIELD(_texture));
    visit(FIELD(_curve));
    visit(FIELD(_radiusMultiplier));
    visit(FIELD(_dynamicOcclusionMultiplier));
    visit(FIELD(_duration));
}

void DamageEffect::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_enabled));
    visit(FIELD(_texture));
    visit(FIELD(_distanceCurve));
    visit(FIELD(_duration));
}

void GrenadeEffectParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_trailGradient));
    visit(FIELD(_gradients));
    visit(FIELD(_material));
    visit(FIELD(_particles));
    visit(FIELD(_particleDuration));
    visit(FIELD(_particleAdaptiveRotation));
    visit(FIELD(_particlesPoolSize));
    visit(FIELD(_decals));
    visit(FIELD(_decalSize));
    visit(FIELD(_decalCastDistance));
    visit(FIELD(_radius));
    visit(FIELD(_effectPoolSize));
    visit(FIELD(_isRubberPool));
    visit(FIELD(_enableOnlyInRadius));
    visit(FIELD(_damageEffect));
    visit(FIELD(_flashbangEffect));
    visit(FIELD(_smokeEffect));
}

}  // namespace game
