#pragma once

#include <cstdint>

namespace game {

// The bones of a character. The numbers travel between players and stand in stored hitboxes.
enum class BoneId : int32_t {
    Head,
    Neck,
    Spine1,
    Spine2,
    LeftUpperarm,
    LeftForearm,
    LeftHand,
    LeftShoulder,
    RightShoulder,
    RightUpperarm,
    RightForearm,
    RightHand,
    Hip,
    LeftThigh,
    LeftCalf,
    LeftFoot,
    RightThigh,
    RightCalf,
    RightFoot,
    RightThumb0,
    LeftThumb0,
};

}  // namespace game
