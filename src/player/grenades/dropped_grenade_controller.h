#pragma once

#include <optional>

#include "engine/objects/component.h"
#include "engine/physics/contact.h"
#include "inventory/inventory_item_id.h"
#include "player/grenades/dropped_grenade_sound_player.h"
#include "room/room_player.h"
#include "weapons/grenade_parameters.h"

namespace game {

class Animator;
class GrenadeEffectParameters;
class RigidBody;
class TrailRenderer;
class WeaponLodGroup;
class WeaponMaterialController;

// A thrown grenade in flight: it bounces, rolls, and says when it is time to go off. The GrenadePool keeps
// it, the GrenadeManager drives it.
class DroppedGrenadeController : public Component, public ContactListener {
public:
    // Called once. The model stands below this object. ArgumentNullException and RequiredComponentException
    // for what is missing.
    void OnPreInitialize(const Ref<GrenadeParameters>& parameters,
                         const Ref<GrenadeSoundParameters>& soundParameters,
                         const Ref<GrenadeEffectParameters>& effectParameters,
                         const Ref<WeaponLodGroup>& lodGroup);
    // Called for each throw, on the active object. The thrower may have left.
    void OnInitialize(const RoomPlayer& thrower, InventoryItemId skinId);
    // Throws the grenade from the thrower's eyes, in a direction of any length, with the thrower's speed in
    // metres a second. The time at which the call was sent changes nothing.
    void Throw(Vector3 position, Vector3 direction, ThrowType throwType, float throwerSpeed, double sendTime);
    bool IsTimeToDetonate() const;
    // The grenade went off there, on all clients: plays the sound. It stays in sight until it is returned.
    void Detonated(Vector3 position);
    void OnReturnToPool();

    const RoomPlayer& Player() const { return player; }
    const Ref<GrenadeParameters>& Parameters() const { return parameters; }
    // What the grenade has struck last since it was thrown, if anything.
    const std::optional<Contact>& LastContact() const { return lastContact; }

    void OnPhysicsStep() override;
    void OnContact(const Contact& contact) override;

private:
    enum class DroppedGrenadeState { Thrown, Stopped, NotStated, Detonated };

    void ShowTrail(InventoryItemId skinId);
    int ThrowerId() const { return player ? player.Number() : -1; }

    Ref<GrenadeParameters> parameters;
    Ref<GrenadeSoundParameters> soundParameters;
    Ref<GrenadeEffectParameters> effectParameters;
    Ref<RigidBody> body;
    Ref<TrailRenderer> trail;
    Ref<WeaponLodGroup> model;
    Ref<Animator> modelAnimator;
    Ref<WeaponMaterialController> materialController;
    DroppedGrenadeSoundPlayer soundPlayer;

    RoomPlayer player;
    float startTime = 0;
    DroppedGrenadeState state = DroppedGrenadeState::Thrown;
    std::optional<Contact> lastContact;
};

}  // namespace game
