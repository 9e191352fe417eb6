/*
 * Two tables of member pointers do the work here. GetBone indexes the first by the number of a
 * BoneId, so its order has to follow that numbering, while AssignBonesByName walks the second and
 * looks up each name below the map's own object. Their contents differ: the thumbs stand only in
 * the first table, the fingers of the right hand only in the second.
 */
#include "player/biped_map.h"

namespace game {

namespace {

using Bone = Ref<Object> BipedMap::*;

// By BoneId.
constexpr Bone bonesById[] = {
    &BipedMap::Head,          &BipedMap::Neck,         &BipedMap::Spine1,        &BipedMap::Spine2,
    &BipedMap::LeftUpperarm,  &BipedMap::LeftForearm,  &BipedMap::LeftHand,      &BipedMap::LeftShoulder,
    &BipedMap::RightShoulder, &BipedMap::RightForearm, &BipedMap::RightUpperarm, &BipedMap::RightHand,
    &BipedMap::Hip,           &BipedMap::LeftThigh,    &BipedMap::LeftCalf,      &BipedMap::LeftFoot,
    &BipedMap::RightThigh,    &BipedMap::RightCalf,    &BipedMap::RightFoot,     &BipedMap::RightThumb0,
    &BipedMap::LeftThumb0,
};

// What the rigs call them.
constexpr struct {
    // A pointer to a member, not to an object: it picks the same field in whichever map it is
    // applied to.
    Bone bone;
    const char* name;
} boneNames[] = {
    {&BipedMap::Head, "BipBase Head"},
    {&BipedMap::Neck, "BipBase Neck1"},
    {&BipedMap::Spine1, "BipBase Spine1"},
    {&BipedMap::Spine2, "BipBase Spine2"},
    {&BipedMap::LeftShoulder, "BipBase L Clavicle"},
    {&BipedMap::LeftUpperarm, "BipBase L UpperArm"},
    {&BipedMap::LeftForearm, "BipBase L Forearm"},
    {&BipedMap::LeftHand, "BipBase L Hand"},
    {&BipedMap::RightShoulder, "BipBase R Clavicle"},
    {&BipedMap::RightUpperarm, "BipBase R UpperArm"},
    {&BipedMap::RightForearm, "BipBase R Forearm"},
    {&BipedMap::RightHand, "BipBase R Hand"},
    {&BipedMap::Hip, "BipBase Pelvis"},
    {&BipedMap::LeftThigh, "BipBase L Thigh"},
    {&BipedMap::LeftCalf, "BipBase L Calf"},
    {&BipedMap::LeftFoot, "BipBase L Foot"},
    {&BipedMap::RightThigh, "BipBase R Thigh"},
    {&BipedMap::RightCalf, "BipBase R Calf"},
    {&BipedMap::RightFoot, "BipBase R Foot"},
    {&BipedMap::RFinger0, "BipBase R Finger0"},
    {&BipedMap::RFinger1, "BipBase R Finger1"},
    {&BipedMap::RFinger2, "BipBase R Finger2"},
    {&BipedMap::RFinger3, "BipBase R Finger3"},
    {&BipedMap::RFinger4, "BipBase R Finger4"},
};

}  // namespace

const Ref<Object>& BipedMap::GetBone(BoneId id) const {
    // Static because the result is a reference: a local empty Ref would be gone when the caller
    // reads it.
    static const Ref<Object> none;
    // A negative id turns into a huge unsigned number, so the one comparison below catches both
    // ends: -1 and 21 both give the empty Ref, 20 is the last that finds a field.
    const size_t index = size_t(id);
    return index < std::size(bonesById) ? this->*bonesById[index] : none;
}

// Overwrites the fields it has names for, whatever they held before; the others keep their values.
void BipedMap::AssignBonesByName() {
    for (const auto& [bone, name] : boneNames) this->*bone = GetObject().FindDeep(name);
}

void BipedMap::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(Head));
    visit(FIELD(Neck));
    visit(FIELD(Spine1));
    visit(FIELD(Spine2));
    visit(FIELD(LeftShoulder));
    visit(FIELD(LeftUpperarm));
    visit(FIELD(LeftForearm));
    visit(FIELD(LeftHand));
    visit(FIELD(RightShoulder));
    visit(FIELD(RightUpperarm));
    visit(FIELD(RightForearm));
    visit(FIELD(RightHand));
    visit(FIELD(Hip));
    visit(FIELD(LeftThigh));
    visit(FIELD(LeftCalf));
    visit(FIELD(LeftFoot));
    visit(FIELD(RightThigh));
    visit(FIELD(RightCalf));
    visit(FIELD(RightFoot));
    visit(FIELD(RightThumb0));
    visit(FIELD(LeftThumb0));
    visit(FIELD(RFinger0));
    visit(FIELD(RFinger1));
    visit(FIELD(RFinger2));
    visit(FIELD(RFinger3));
    visit(FIELD(RFinger4));
}

REGISTER_CLASS(BipedMap);

}  // namespace game
