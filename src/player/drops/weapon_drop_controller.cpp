#include "player/drops/weapon_drop_controller.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "core/world/main_camera.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/rigid_body.h"
#include "matchdata/sound_parameter_names.h"
#include "matchdata/surface_type.h"
#include "modes/level_definition.h"
#include "player/drops/weapon_drop_parameters.h"
#include "player/drops/weapon_marker_trigger.h"
#include "player/drops/weapon_occlusion_controller.h"
#include "player/markers/marker_controls.h"
#include "player/occlusion/occlusion_control.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

// Metres within which its sounds are heard.
static constexpr float DropSoundDistance = 55;
static constexpr float TakeSoundDistance = 20;
static constexpr float DropSoundPause = 0.1f;
// Metres a second from which on it makes its loudest sound.
static constexpr float LoudestSpeed = 10;
static constexpr float PickUpLockDuration = 0.3f;

static float DistanceToListener(const Object& object) {
    return Vector3::Distance(MainCamera::Instance()->Transform().Position(), object.Position());
}

void WeaponDropController::PreInitialize(const Ref<game::WeaponParameters>& weapon,
                                         const WeaponDropParameters& parameters) {
    Object& object = GetObject();
    weaponParameters = weapon;
    weaponId = weapon->Id();
    GetRequiredComponent<WeaponMap>(*this)->FindParts();
    lodGroup = GetRequiredComponent<WeaponLodGroup>(*this);
    lodGroup->SetLayer(1);
    lodGroup->CombineMesh();

    object.SetLayer(Layers::Dropped);
    Ref<Collider> collider;
    if (weapon->DropBoxCollider()) {
        collider = object.Add<BoxCollider>();
    } else {
        const Ref<MeshCollider> shape = object.Add<MeshCollider>();
        shape->SetConvex(true);
        collider = shape;
    }
    collider->SetMaterial(parameters.Material());
    body = object.Add<RigidBody>();
    body->SetContinuous(true);
    const float scale = weapon->FixScale();
    object.SetLocalScale({scale, scale, scale});

    occlusionController = object.Add<WeaponOcclusionController>();
    occlusionController->PreInitialize();
    OcclusionControl::Instance()->Register(occlusionController);
    materialController = GetRequiredComponent<WeaponMaterialController>(*this);
    materialController->PreInitialize(weaponId);
    dropSound = SoundEvent(parameters.DropCollisionEvent());
    takeSound = SoundEvent(parameters.TakeEvent());
    markerTrigger = object.Add<WeaponMarkerTrigger>();
    markerTrigger->OnPreInitialize();
}

void WeaponDropController::Initialize(int id, InventoryItemId skin) {
    dropId = id;
    skinId = skin;
    occlusionController->Initialize(true);
    materialController->Initialize(skin);
    materialController->UpdateMaterial();
}

void WeaponDropController::Drop(const WeaponDropMessage& record) {
    dropData = record;
    GetObject().SetLocalPosition(record.position);
    GetObject().SetAngles(record.rotation);
    body->SetVelocity(record.velocity);
    body->SetAngularVelocity(record.angularVelocity);
    dropTime = Time::Now();
    if (!MarkerControls::IsInitialized()) return;
    MarkerControls::Instance()->RegisterObjectTrigger(markerTrigger);
    markerTrigger->OnDrop();
}

void WeaponDropController::OnPhysicsStep() {
    if (GetObject().Position().y > LevelDefinition::Bottom) return;
    GetObject().SetPosition(dropData.position);
    body->SetVelocity({});
    body->SetAngularVelocity({});
}

void WeaponDropController::OnReturnToPool() {
    occlusionController->OnReturnToPool();
    materialController->OnReturnToPool();
    if (MarkerControls::IsInitialized()) MarkerControls::Instance()->RemoveTrigger(markerTrigger);
}

bool WeaponDropController::IsPickUpLocked() const {
    return Time::Now() - dropTime < PickUpLockDuration;
}

void WeaponDropController::PlayTakeSound() const {
    if (DistanceToListener(GetObject()) > TakeSoundDistance) return;
    SoundInstance sound = takeSound.Make();
    SoundPlace place;
    place.position = GetObject().Position();
    sound.SetPlace(place);
    sound.Start();
    sound.Release();
}

void WeaponDropController::OnContact(const Contact& contact) {
    // On a heap of weapons, or somebody who fell.
    if (!contact.collider) return;
    const int layer = contact.collider->GetObject().Layer();
    if (layer == Layers::Dropped || layer == Layers::Fallen) return;
    if (DistanceToListener(GetObject()) > DropSoundDistance) return;
    // A weapon's colliders touch the ground one by one, and it strikes once.
    if (Time::Now() - lastDropSound < DropSoundPause) return;
    lastDropSound = Time::Now();
    // What players walk on and what tells of its surface are different colliders.
    const Contact::Point& touched = contact.points.front();
    const auto surface = Physics::CastRay(touched.point + touched.normal * 0.5f, -touched.normal, 1,
                                          Layers::MaskOf(Layers::Bullet));
    // Unseen walls sound like nothing.
    if (!surface) return;
    const SurfaceType type = SurfaceTypeTags::GetSurfaceType(surface->collider->GetObject().Tag());
    SoundInstance sound = dropSound.Make();
    SoundPlace place;
    place.position = GetObject().Position();
    sound.SetPlace(place);
    sound.SetParameter(SoundEventUtil::GetParameterIndex(dropSound, SoundParameterNames::SurfaceType),
                       float(SurfaceSoundMap::GetSurfaceTypeValue(type)));
    sound.SetParameter(SoundEventUtil::GetParameterIndex(dropSound, "velocity"),
                       std::min(contact.relativeVelocity.Length(), LoudestSpeed) / LoudestSpeed);
    sound.Start();
    sound.Release();
}

void WeaponDropController::OnOcclusionBecameVisible() {
    lodGroup->SetMeshRenderersEnabled(true);
}

void WeaponDropController::OnOcclusionBecameInvisible() {
    lodGroup->SetMeshRenderersEnabled(false);
}

}  // namespace game
