#include "core/log/tagged_logger.h"
#include "engine/physics/physics.h"
#include "player/drops/weapon_drop_message.h"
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

// Not beside the rest of its class: the folder of weapons knows no guns, movement or drops.
WeaponDropMessage WeaponController::GetDropData(bool thrown) const {
    WeaponDropMessage drop;
    if (!player) {
        LoggerOf<WeaponController>().Error("No Attached PlayerController");
        return drop;
    }
    drop.weaponId = weaponId;
    drop.skinId = int32_t(SkinId());
    drop.ownerId = int16_t(ownerId);
    drop.viewId = player->PlayerViewId();
    if (const auto* gun = dynamic_cast<const GunController*>(this)) {
        drop.capacity = gun->Capacity();
        drop.magazineCapacity = gun->MagazineCapacity();
    }

    const WeaponThrowPhysParameters& way = weaponParameters->ThrowParameters();
    const Object& view = *player->MainCameraHolder();
    const Vector3 movement = player->MovementController()->Velocity();
    if (thrown) {
        drop.position = KeepBeforeWalls(view.Position(), view.PointToWorld(way.ThrowOffset()));
        drop.rotation = (view.Rotation() * Quaternion::Euler(way.ThrowRotation())).EulerAngles();
        drop.velocity = view.DirectionToWorld(way.ThrowVelocity()) + movement * 0.3f;
        drop.angularVelocity = view.DirectionToWorld(way.ThrowAngularVelocity());
    } else {
        drop.position = GetObject().Position();
        drop.rotation = GetObject().Angles();
        drop.velocity = view.DirectionToWorld(way.DropVelocity()) + movement * 0.7f;
        drop.angularVelocity = view.DirectionToWorld(way.DropAngularVelocity());
    }
    return drop;
}

}  // namespace game
