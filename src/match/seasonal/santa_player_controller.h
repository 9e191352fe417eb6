#pragma once

#include <array>

#include "player/controller.h"
#include "player/occlusion/occlusion_handler.h"

namespace game {

class CapsuleCollider;
class MeshRenderer;
class PlayerController;
class SantaClauseManagerSettings;
class WeaponryController;

// What the Santa Claus mode adds to every player: the hat on Santa's head and the snowball in their hand, and
// for all others a body that snowballs don't fly through. It follows from the team alone.
class SantaPlayerController : public Player::Controller, public IOcclusionHandler {
public:
    // The place from which the hat falls: where it is worn, or before their eyes while it can't be seen.
    Vector3 Position() const { return HatPlace().Position(); }
    Quaternion Rotation() const { return HatPlace().Rotation(); }

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnReturnToPool() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnBipedMapSet(const Ref<BipedMap>& map) override;
    void OnOcclusionBecameVisible() override;
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override;

private:
    const Object& HatPlace() const;
    void AttachHatToHead();
    void HoldSnowball();

    Ref<PlayerController> playerController;
    Ref<WeaponryController> weaponryController;
    Ref<CapsuleCollider> grenadeCollider;
    Ref<SantaClauseManagerSettings> settings;
    // The hat on their head, made for the first life, and kept.
    Ref<Object> hat;
    Ref<MeshRenderer> hatRenderer;
};

}  // namespace game
