#include "player/sound/ambient_sound_zone.h"

#include "engine/physics/box_collider.h"

namespace game {

class AmbientSoundZone::ColliderTrigger : public Component {
public:
    Ref<AmbientSoundZone> Zone;
};

void AmbientSoundZone::Init(const AmbientSoundParameters::Parameter& parameter) {
    event = SoundEvent(parameter.SoundEvent());
    exitByParameter = parameter.ExitByParameter();
    for (const Ref<BoxCollider>& box : GetObject().FindAllInChildren<BoxCollider>(true)) {
        Object& object = box->GetObject();
        object.SetLayer(Layers::AmbientZone);
        box->SetTrigger(true);
        object.FindOrAdd<ColliderTrigger>()->Zone = this;
    }
}

Ref<AmbientSoundZone> AmbientSoundZone::Of(const Collider& box) {
    const Ref<ColliderTrigger> trigger = box.GetObject().Find<ColliderTrigger>();
    return trigger ? trigger->Zone : Ref<AmbientSoundZone>();
}

void AmbientSoundZone::Enter() {
    if (entered++ != 0) return;
    sound = event.Make();
    sound.SetPlace({GetObject().Position()});
    sound.Start();
}

void AmbientSoundZone::Leave() {
    if (--entered == 0) Stop();
}

void AmbientSoundZone::Stop() {
    if (exitByParameter) {
        sound.SetParameter("exit", 1);
    } else {
        sound.Stop();
    }
    sound.Release();
    sound = {};
}

}  // namespace game
