#include "player/sound/ambient_sound_trigger.h"

#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/rigid_body.h"
#include "player/sound/ambient_sound_zone.h"

namespace game {

Ref<AmbientSoundTrigger> AmbientSoundTrigger::Create(const CharacterMover& character) {
    const Ref<AmbientSoundTrigger> trigger =
        Object::MakeWith<AmbientSoundTrigger>("AmbientSoundTrigger", &character.GetObject());
    Object& object = trigger->GetObject();
    const Ref<CapsuleCollider> capsule = object.Add<CapsuleCollider>();
    capsule->SetRadius(character.Radius());
    capsule->SetHeight(character.Height());
    capsule->SetCentre(character.Centre());
    // The trigger looks for zones, since they are large: each would look at half a level in every step.
    capsule->SetTrigger(true);
    object.SetLayer(Layers::AmbientListener);
    const Ref<RigidBody> body = object.Add<RigidBody>();
    body->SetKinematic(true);
    body->SetGravity(false);
    return trigger;
}

void AmbientSoundTrigger::OnTriggerEnter(const Ref<Collider>& other) {
    if (const Ref<AmbientSoundZone> zone = AmbientSoundZone::Of(*other)) zone->Enter();
}

void AmbientSoundTrigger::OnTriggerLeave(const Ref<Collider>& other) {
    // The level may have gone first.
    if (!other) return;
    if (const Ref<AmbientSoundZone> zone = AmbientSoundZone::Of(*other)) zone->Leave();
}

}  // namespace game
