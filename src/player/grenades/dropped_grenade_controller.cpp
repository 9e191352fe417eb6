#include "player/grenades/dropped_grenade_controller.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "core/world/main_camera.h"
#include "engine/animation/animator.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/trail_renderer.h"
#include "matchdata/player_properties_extensions.h"
#include "player/grenades/grenade_ear_ringing_emitter.h"
#include "player/grenades/grenade_effect_parameters.h"
#include "player/grenades/grenade_sound_parameters.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_controller.h"
#include "room/room_client.h"

namespace game {

// Metres below its middle within which there is ground, and metres a second below which it lies there.
static constexpr float GroundDistance = 0.07f;
static constexpr float RestingSpeed = 2;
// Metres from the camera within which it is heard to strike.
static constexpr float DropSoundDistance = 35;
// Metres a second of the quickest sounds.
static constexpr float QuickestRoll = 4.5f;
static constexpr float QuickestDrop = 20;

static float GetSlowness(float speed, float quickest) {
    return 1 - std::min(speed, quickest) / quickest;
}

static float DistanceToListener(Vector3 position) {
    return Vector3::Distance(MainCamera::Instance()->Transform().Position(), position);
}

void DroppedGrenadeController::OnPreInitialize(const Ref<GrenadeParameters>& grenade,
                                               const Ref<GrenadeSoundParameters>& sound,
                                               const Ref<GrenadeEffectParameters>& effect,
                                               const Ref<WeaponLodGroup>& lodGroup) {
    if (!grenade) throw ArgumentNullException("parameters");
    if (!sound) throw ArgumentNullException("soundParameters");
    if (!effect) throw ArgumentNullException("effectParameters");
    if (!lodGroup) throw ArgumentNullException("lodGroup");
    parameters = grenade;
    soundParameters = sound;
    effectParameters = effect;
    model = lodGroup;
    modelAnimator = GetRequiredComponent<Animator>(*model);
    const Ref<WeaponMap> map = GetRequiredComponent<WeaponMap>(*model);
    body = GetRequiredComponent<RigidBody>(*this);
    trail = GetRequiredComponent<TrailRenderer>(*this);

    map->FindParts();
    // Pin and lever stay with the thrower.
    for (const Ref<Object>& part : model->GetObject().Children()) part->SetActive(false);
    model->SetLayer(1);
    model->CombineMesh();
    materialController = model->GetObject().FindOrAdd<WeaponMaterialController>();
    materialController->PreInitialize(parameters->Id());
    soundPlayer = DroppedGrenadeSoundPlayer(*soundParameters);
}

void DroppedGrenadeController::OnInitialize(const RoomPlayer& thrower, InventoryItemId skinId) {
    player = thrower;
    startTime = Time::Now();
    ShowTrail(skinId);
    materialController->Initialize(skinId);
    materialController->UpdateMaterial();
    soundPlayer.StopRolling();
}

// Only the thrower's team sees where it flies.
void DroppedGrenadeController::ShowTrail(InventoryItemId skinId) {
    using Properties = PlayerPropertiesExtensions;
    trail->SetEnabled(player && Properties::GetTeam(player) ==
                                    Properties::GetTeam(RoomClient::Current().LocalPlayer()));
    const std::vector<GrenadeSkinGradient>& skins = effectParameters->SkinGradients();
    const auto skin = std::ranges::find(skins, int32_t(skinId), &GrenadeSkinGradient::inventoryId);
    const bool isPlain = skin == skins.end();
    trail->SetGradient(isPlain ? effectParameters->TrailGradient() : skin->gradient);
    trail->SetSharedMaterial(isPlain ? effectParameters->Material() : skin->material);
}

void DroppedGrenadeController::Throw(Vector3 position, Vector3 direction, ThrowType throwType,
                                     float throwerSpeed, double) {
    const ThrowParameters& way = parameters->GetThrowParameters(throwType);
    model->SetMeshRenderersEnabled(true);
    SetEnabled(true);
    GetObject().SetPosition(position + way.Offset);
    body->SetAngularVelocity({});
    body->SetVelocity({});
    body->SetMass(1);
    const float extra =
        std::min(way.AdditionalForcePerMovementVelocity * throwerSpeed, way.AdditionalForceLimit);
    body->AddForce(direction.Normalized() * (way.ThrowForce + extra));
    state = DroppedGrenadeState::Thrown;
    modelAnimator->SetTrigger("Throw");
    modelAnimator->SetInteger("ThrowType", Random::Range(0, 3));
}

void DroppedGrenadeController::OnPhysicsStep() {
    if (state != DroppedGrenadeState::Thrown) return;
    const Vector3 position = GetObject().Position();
    const std::optional<RayHit> ground =
        Physics::CastRay(position, -Vector3::Up, GroundDistance, Layers::MaskOf(Layers::Bullet));
    if (!ground) return soundPlayer.StopRolling();
    const float speed = body->Velocity().Length();
    if (speed < RestingSpeed) {
        state = DroppedGrenadeState::Stopped;
        modelAnimator->SetTrigger("Stop");
        modelAnimator->SetInteger("ThrowType", 0);
        soundPlayer.StopRolling();
    } else {
        soundPlayer.UpdateRolling(position,
                                  SurfaceTypeTags::GetSurfaceType(ground->collider->GetObject().Tag()),
                                  GetSlowness(speed, QuickestRoll), ThrowerId());
    }
}

void DroppedGrenadeController::OnContact(const Contact& contact) {
    lastContact = contact;
    modelAnimator->SetTrigger("Throw");
    if (parameters->DetonationType() == DetonationType::OneHit) {
        model->SetMeshRenderersEnabled(false);
        SetEnabled(false);
        trail->SetEnabled(false);
    }
    // Things of the level have several colliders in one place; one of them tells what they are made of.
    const Vector3 position = GetObject().Position();
    if (!SurfaceTypeTags::IsSurfaceTag(contact.tag) || DistanceToListener(position) > DropSoundDistance)
        return;
    soundPlayer.PlayDrop(position, SurfaceTypeTags::GetSurfaceType(contact.tag),
                         GetSlowness(contact.relativeVelocity.Length(), QuickestDrop), ThrowerId());
}

bool DroppedGrenadeController::IsTimeToDetonate() const {
    if (Time::Now() - startTime > parameters->DetonationDuration()) return true;
    switch (parameters->DetonationType()) {
        case DetonationType::AfterStoping:
            return state == DroppedGrenadeState::Stopped;
        case DetonationType::OneHit:
            return lastContact.has_value();
        default:
            return false;
    }
}

void DroppedGrenadeController::Detonated(Vector3 position) {
    state = DroppedGrenadeState::Detonated;
    const float distance = DistanceToListener(position);
    soundPlayer.PlayExplosion(position, distance);
    soundPlayer.StopRolling();

    const float ringingDistance = soundParameters->EarRingingDistance();
    if (distance >= ringingDistance) return;
    GrenadeEarRingingEmitter& ears = GrenadeEarRingingEmitter::Instance();
    if (soundParameters->EarRingingType() == EarRingingType::EarRinging) {
        ears.PlayEarRinging();
    } else if (soundParameters->EarRingingType() == EarRingingType::DurableEarRinging) {
        ears.PlayDurableEarRinging(soundParameters->EarRingingDurationCurve()(distance / ringingDistance),
                                   position);
    }
}

void DroppedGrenadeController::OnReturnToPool() {
    state = DroppedGrenadeState::NotStated;
    trail->SetEnabled(false);
    materialController->OnReturnToPool();
    soundPlayer.StopRolling();
    lastContact.reset();
}

}  // namespace game
