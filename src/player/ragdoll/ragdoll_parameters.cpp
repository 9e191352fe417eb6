#include "player/ragdoll/ragdoll_parameters.h"

namespace game {

REGISTER_CLASS(RagdollParameters);

void RagdollParameters::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(boneAffectGroup));
    visit(FIELD(inertialVelocityDistribution));
    visit(FIELD(weaponInertialVelocityDistribution));
    visit(FIELD(weaponAdditiveAngSpeed));
    visit(FIELD(weaponAdditiveAngSpeedDistributionAngular));
    visit(FIELD(weaponAdditiveAngSpeedDistributionIntertial));
    visit(FIELD(referenceInertialVelocity));
}

void RagdollParameters::BoneAffectGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(isVisible));
    visit(FIELD(targetBone));
    visit(FIELD(targetBoneImpulseMult));
    visit(FIELD(affectedBones));
}

void RagdollParameters::BoneImpulseEffectParameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(bone));
    visit(FIELD(impulseMult));
    visit(FIELD(impulseMultY));
}

}  // namespace game
