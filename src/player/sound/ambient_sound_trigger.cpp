#include "player/sound/ambient_sound_trigger.h"

#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/rigid_body.h"

namespace game {

Ref<AmbientSoundTrigger> AmbientSoundTrigger::Create(const CharacterMover& character) {
    const Ref<AmbientSoundTrigger> trigger =
        Object::MakeWith<AmbientSoundTrigger>("AmbientSoundTrigger", &character.GetObject());
    Object& object = trigger->GetObject();
    const Ref<CapsuleCollider> capsule = object.Add<CapsuleCollider>();
    capsule->SetRadius(character.Radius());
    capsule->SetHeight(character.Height());
    capsule->SetCentre(character.Centre());
    object.SetLayer(Layers::AmbientListener);
    const Ref<RigidBody> body = object.Add<RigidBody>();
    body->SetKinematic(true);
    body->SetGravity(false);
    return trigger;
}

}  // namespace game
