#include "player/sound/ambient_sound.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "engine/maths/random.h"
#include "player/sound/ambient_sound_parameters.h"
#include "player/sound/ambient_sound_zone.h"

namespace game {

static const AmbientSoundParameters::Parameter* FindParameter(const AmbientSoundParameters& parameters,
                                                              const Object& object) {
    const auto* found = parameters.GetSoundEvent(AmbientTypeRegistry::GetAmbientType(object.Tag()));
    if (!found) LoggerOf<AmbientSound>().Error("AmbientSound " + object.Tag() + " is invalid");
    return found;
}

void AmbientSound::Play() {
    Ref<Object> object = Object::FindByName("AmbientSound");
    if (!object) {
        object = Object::Make("AmbientSound");
        object->SetTag(AmbientTypeRegistry::GetTag(AmbientType::LevelDefault));
    }
    object->Add<AmbientSound>()->Init();
}

void AmbientSound::Init() {
    const auto parameters =
        ResourceLoader::Load<AmbientSoundParameters>(ResourcePaths::AmbientSoundParametersPath);
    const auto* level = FindParameter(*parameters, GetObject());
    if (!level) return;
    sound = SoundInstance(level->SoundEvent());
    sound.Start();
    for (const Ref<Object>& child : GetObject().Children()) {
        if (const auto* zone = FindParameter(*parameters, *child))
            child->Add<AmbientSoundZone>()->Init(*zone);
    }
    StartRoutine(WindRoutine());
}

Routine AmbientSound::WindRoutine() {
    while (true) {
        sound.SetParameter("wind", Random::Range(0.0f, 1.0f));
        co_yield Wait::Seconds(float(Random::Range(60, 120)));
    }
}

void AmbientSound::OnRemoved() {
    sound.Stop();
    sound.Release();
}

}  // namespace game
