#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "player/hits/hit_info_message.h"

namespace game {

enum class HitboxShape : int32_t { Box, Capsule, Mesh };
ENUM_NAMES(HitboxShape, {"Box", HitboxShape::Box}, {"Capsule", HitboxShape::Capsule},
           {"Mesh", HitboxShape::Mesh});

// The shape of one hitbox, in the bone's own space.
struct HitboxConfig {
    BoneId bone = BoneId::Head;
    HitboxShape hitboxType = HitboxShape::Box;
    Vector3 center;
    // The lengths of a box's edges.
    Vector3 size;
    // The direction of a capsule: 0, 1, 2 for x, y, z; and its length from end to end.
    int direction = 0;
    float radius = 0;
    float height = 0;

    void VisitFields(FieldVisitor& visit);
};

// The hitboxes of all characters of one rig.
class PlayerHitboxConfig : public Asset {
public:
    std::vector<HitboxConfig> hitboxes;
    // The capsule around the whole body.
    HitboxConfig trigger;
    int layer = 0;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
