#pragma once

#include "engine/objects/component.h"
#include "player/hits/player_hitbox_config.h"

namespace game {

class BipedMap;
class CapsuleCollider;

// A tool for making hitboxes: stands on a character's rig, whose bones have colliders, and stores their
// shapes, or puts the stored ones on the bones.
class PlayerHitboxConfigurator : public Component {
public:
    // Puts one collider of this shape on an object, a trigger that is off, in the place of all that the
    // object has. A mesh can't be built and is an error line; then there is none.
    static void ApplyHitboxConfig(Object& target, const HitboxConfig& config, int layer);

    // Stores the colliders of all bones but the thumbs. A bone without one is an error line and left out.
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
