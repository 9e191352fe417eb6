#include "player/ragdoll/ragdoll_parameters.h"

namespace game {

REGISTER_CLASS(RagdollParameters);

void RagdollParameters::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(boneAffectGroup));
    visit(FIELD(inertialVelocityDistribution));
}

void RagdollParameters::BoneAffectGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(targetBone));
    visit(FIELD(targetBoneImpulseMult));
    visit(FIELD(affectedBones));
}

void RagdollParameters::BoneImpulseEffectParameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(bone));
    visit(FIELD(impulseMult));
}

}  // namespace game
