#pragma once

#include "engine/objects/component.h"
#include "player/bone_id.h"

namespace game {

// The bones of a character's skeleton, or of a pair of arms, by name. Stands on the root of the rig; a rig
// may lack some.
class BipedMap : public Component {
public:
    Ref<Object> Head;
    Ref<Object> Neck;
    Ref<Object> Spine1;
    Ref<Object> Spine2;
    Ref<Object> LeftShoulder;
    Ref<Object> LeftUpperarm;
    Ref<Object> LeftForearm;
    Ref<Object> LeftHand;
    Ref<Object> RightShoulder;
    Ref<Object> RightUpperarm;
    Ref<Object> RightForearm;
    Ref<Object> RightHand;
    Ref<Object> Hip;
    Ref<Object> LeftThigh;
    Ref<Object> LeftCalf;
    Ref<Object> LeftFoot;
    Ref<Object> RightThigh;
    Ref<Object> RightCalf;
    Ref<Object> RightFoot;
    Ref<Object> RightThumb0;
    Ref<Object> LeftThumb0;
    Ref<Object> RFinger0;
    Ref<Object> RFinger1;
    Ref<Object> RFinger2;
    Ref<Object> RFinger3;
    Ref<Object> RFinger4;

    // The object of a bone. Missing for a bone that the rig lacks and for a number that is none.
    // RightUpperarm gives the forearm and RightForearm the upper arm: stored hitboxes were made that way, and
    // all that names a bone comes by here.
    const Ref<Object>& GetBone(BoneId id) const;

    // The zones of the body. They overlap: ask in the order that matters.
    static bool IsHead(BoneId id) { return id == BoneId::Head || id == BoneId::Neck; }
    static bool IsTorso(BoneId id) { return id == BoneId::Spine1 || id == BoneId::Spine2; }
    static bool IsStomach(BoneId id) { return id == BoneId::Spine1 || id == BoneId::Hip; }
    static bool IsChestAndArmsDamage(BoneId id) { return id >= BoneId::Spine2 && id <= BoneId::RightHand; }
    static bool IsLegs(BoneId id) { return id >= BoneId::LeftThigh && id <= BoneId::RightFoot; }

    // For making templates: finds the bones below this object by the names of the rig, all but the thumbs.
    void AssignBonesByName();

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
