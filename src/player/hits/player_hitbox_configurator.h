#pragma once

#include "engine/objects/component.h"
#include "player/hits/player_hitbox_config.h"

namespace game {

class BipedMap;
class CapsuleCollider;

// For making hitboxes: stands on a character's rig, whose bones have colliders, and stores their shapes, or
// puts the stored ones on the bones.
class PlayerHitboxConfigurator : public Component {
public:
    // In the place of all colliders that the object has: one of this shape, a trigger, off. A mesh can't be
    // built and is an error line; then there is none.
    static void ApplyHitboxConfig(Object& target, const HitboxConfig& config, int layer);

    // All bones but the thumbs. One without a collider is an error line and left out.
    void SaveConfig();
    void RestoreData();

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<BipedMap> bipedMap;
    Ref<PlayerHitboxConfig> hitboxConfigs;
    int layerIndex = 0;
    Ref<CapsuleCollider> triggerCollider;
};

}  // namespace game
