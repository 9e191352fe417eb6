#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "player/bone_id.h"

namespace game {

// How hits push ragdolls.
class RagdollParameters : public Asset {
public:
    struct BoneImpulseEffectParameter {
        BoneId bone = BoneId::Head;
        float impulseMult = 0;
        // Stored, but nothing asks for it.
        float impulseMultY = 0;

        void VisitFields(FieldVisitor& visit);
    };
    // Who shares a push on one bone, each by their part of the sum.
    struct BoneAffectGroup {
        // For whoever edits the asset.
        bool isVisible = true;
        BoneId targetBone = BoneId::Head;
        float targetBoneImpulseMult = 0;
        std::vector<BoneImpulseEffectParameter> affectedBones;

        void VisitFields(FieldVisitor& visit);
    };

    // For each bone the first group with it counts.
    std::vector<BoneAffectGroup> boneAffectGroup;
    // What the body keeps of the player's speed: 0 when they ran the way that the shot went, 1 against it.
    Curve inertialVelocityDistribution;
    // Stored, but nothing asks for them.
    Curve weaponInertialVelocityDistribution;
    float weaponAdditiveAngSpeed = 0;
    Curve weaponAdditiveAngSpeedDistributionAngular;
    Curve weaponAdditiveAngSpeedDistributionIntertial;
    float referenceInertialVelocity = 0;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
