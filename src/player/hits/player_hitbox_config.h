#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "player/hits/hit_info_message.h"

namespace game {

enum class HitboxShape : int32_t { Box, Capsule, Mesh };
ENUM_NAMES(HitboxShape, {"Box", HitboxShape::Box}, {"Capsule", HitboxShape::Capsule},
           {"Mesh", HitboxShape::Mesh});

// The collider of one bone, in the bone's own space.
struct HitboxConfig {
    BoneId bone = BoneId::Head;
    HitboxShape hitboxType = HitboxShape::Box;
    Vector3 center;
    // Of a box: the lengths of its edges.
    Vector3 size;
    // Of a capsule: 0, 1, 2 for x, y, z, and end to end.
    int direction = 0;
    float radius = 0;
    float height = 0;

    void VisitFields(FieldVisitor& visit);
};

// Where the characters of one rig can be hit.
class PlayerHitboxConfig : public Asset {
public:
    std::vector<HitboxConfig> hitboxes;
    // The capsule around the whole body.
    HitboxConfig trigger;
    int layer = 0;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
