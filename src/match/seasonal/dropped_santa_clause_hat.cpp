#include "match/seasonal/dropped_santa_clause_hat.h"

#include "engine/maths/random.h"
#include "engine/physics/layers.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/sphere_collider.h"
#include "engine/render/particle_system.h"
#include "match/seasonal/santa_clause_manager.h"
#include "match/seasonal/santa_clause_manager_settings.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occlusion_control.h"

namespace game {

REGISTER_CLASS(DroppedSantaClauseHat);

// Metres in one step of the physics below which it lies still.
static constexpr float restDistance = 0.001f;

void DroppedSantaClauseHat::PreInitialize(const Ref<SantaClauseManagerSettings>& value) {
    settings = value;
    Object& hat = GetObject();
    body = hat.Add<RigidBody>();
    body->SetContinuous(true);
    collider = hat.Add<SphereCollider>();
    hat.SetLayer(Layers::Default);
    hat.SetName(SantaClauseManager::SantaClausHatName);
    hat.SetActive(false);
    restEffect = settings->HatParticleSystem()->GetObject().Clone(hat.Parent());
    restEffect->SetActive(false);
    occlusionController = hat.Add<ObjectOcclusionController>();
    occlusionController->PreInitialize();
}

void DroppedSantaClauseHat::Throw(Vector3 position, const Quaternion& rotation, Vector3 direction) {
    GetObject().SetPosition(position);
    GetObject().SetRotation(rotation);
    GetObject().SetActive(true);
    // Nothing is left of its last flight.
    body->SetVelocity({});
    body->SetAngularVelocity({});
    body->SetAngularDrag(Random::Range(3.0f, 5.0f));
    body->AddForce(direction.Normalized() * settings->DropForce());
    SetEnabled(true);
    lastPosition = {};
    restEffect->SetActive(false);
    OcclusionControl::Instance()->Register(occlusionController);
    occlusionController->Initialize(true);
}

void DroppedSantaClauseHat::OnPhysicsStep() {
    const Vector3 position = GetObject().Position();
    if (Vector3::Distance(lastPosition, position) < restDistance) {
        // At its foot, however it lies.
        const Vector3 middle = GetObject().PointToWorld(collider->Centre());
        restEffect->SetPosition(middle - Vector3::Up * (0.9f * collider->Radius()));
        restEffect->SetActive(true);
        SetEnabled(false);
    }
    lastPosition = position;
}

void DroppedSantaClauseHat::OnReturnToPool() {
    GetObject().SetActive(false);
    restEffect->SetActive(false);
    occlusionController->OnReturnToPool();
    OcclusionControl::Instance()->Unregister(occlusionController);
}

}  // namespace game
