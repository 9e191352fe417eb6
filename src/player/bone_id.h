#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The bones of a character. The numbers travel between players and stand in stored hitboxes.
// clang-format off
#define BONE_IDS(EACH)                                                                                          \
    EACH(Head) EACH(Neck) EACH(Spine1) EACH(Spine2) EACH(LeftUpperarm) EACH(LeftForearm) EACH(LeftHand)          \
    EACH(LeftShoulder) EACH(RightShoulder) EACH(RightUpperarm) EACH(RightForearm) EACH(RightHand) EACH(Hip)      \
    EACH(LeftThigh) EACH(LeftCalf) EACH(LeftFoot) EACH(RightThigh) EACH(RightCalf) EACH(RightFoot)               \
    EACH(RightThumb0) EACH(LeftThumb0)
// clang-format on

#define BONE_ID(name) name,
enum class BoneId : int32_t { BONE_IDS(BONE_ID) };
#undef BONE_ID

#define BONE_NAME(name) {#name, BoneId::name},
ENUM_NAMES(BoneId, BONE_IDS(BONE_NAME));
#undef BONE_NAME

}  // namespace game
