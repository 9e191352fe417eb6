#pragma once

#include "engine/objects/component.h"
#include "player/hits/player_hitbox_config.h"

namespace game {

class Collider;
class PlayerHitController;

// A hitbox: the collider of one bone. It is off but while a cast looks at this player.
class PlayerHitbox : public Component {
public:
    BoneId Bone() const { return config.bone; }
    const Ref<game::PlayerHitController>& PlayerHitController() const { return playerHitController; }
    void SetPlayerHitController(const Ref<game::PlayerHitController>& value) { playerHitController = value; }

    // Puts the collider on the object, in the place of all that it had.
    void Initialize(const HitboxConfig& config, int layer);
    void Enable();
    void Disable();
    // The middle of the box around the collider, in the world.
    Vector3 GetColliderCenter() const;

private:
    HitboxConfig config;
    // The collider; missing for a shape that can't be built.
    Ref<Collider> collider;
    Ref<game::PlayerHitController> playerHitController;
};

}  // namespace game
