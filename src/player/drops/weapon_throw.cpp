#include "player/drops/weapon_throw.h"

#include "engine/physics/physics.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

namespace {

// Metres: a thrown weapon is about as thick, and reaches so far ahead of its middle.
constexpr float ThrownRadius = 0.1f;
constexpr float ThrownLength = 0.45f;

// The place, or one nearer to the eyes when a wall is in the way: a weapon that begins in it comes out
// behind.
Vector3 KeepBeforeWalls(Vector3 eyes, Vector3 place) {
    const Vector3 way = place - eyes;
    const auto wall = Physics::CastSphere(eyes, ThrownRadius, way, way.Length() + ThrownLength,
                                          Layers::MaskOf(Layers::Default));
    return wall ? eyes + way.Normalized() * (wall->distance - ThrownLength) : place;
}

}  // namespace

WeaponDropMessage GetDropData(const PlayerController& player, const WeaponController& weapon, bool thrown) {
    WeaponDropMessage drop;
    drop.weaponId = weapon.WeaponId();
    drop.skinId = int32_t(weapon.SkinId());
    drop.ownerId = int16_t(weapon.OwnerId());
    drop.viewId = player.PlayerViewId();
    if (const auto* gun = dynamic_cast<const GunController*>(&weapon)) {
        drop.capacity = gun->Capacity();
        drop.magazineCapacity = gun->MagazineCapacity();
    }

    const WeaponThrowPhysParameters& way = weapon.WeaponParameters()->ThrowParameters();
    const Object& view = *player.MainCameraHolder();
    const Vector3 movement = player.MovementController()->Velocity();
    if (thrown) {
        drop.position = KeepBeforeWalls(view.Position(), view.PointToWorld(way.ThrowOffset()));
        drop.rotation = (view.Rotation() * Quaternion::Euler(way.ThrowRotation())).EulerAngles();
        drop.velocity = view.DirectionToWorld(way.ThrowVelocity()) + movement * 0.3f;
        drop.angularVelocity = view.DirectionToWorld(way.ThrowAngularVelocity());
    } else {
        drop.position = weapon.GetObject().Position();
        drop.rotation = weapon.GetObject().Angles();
        drop.velocity = view.DirectionToWorld(way.DropVelocity()) + movement * 0.7f;
        drop.angularVelocity = view.DirectionToWorld(way.DropAngularVelocity());
    }
    return drop;
}

}  // namespace game
