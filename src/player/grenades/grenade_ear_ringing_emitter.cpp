#include "player/grenades/grenade_ear_ringing_emitter.h"

#include "engine/objects/loop.h"
#include "engine/sound/sound.h"
#include "matchdata/sound_parameter_names.h"

namespace game {

void GrenadeEarRingingEmitter::Init(const std::string& earRingingEvent,
                                    const std::string& durableEarRingingEvent) {
    auto made = std::make_unique<GrenadeEarRingingEmitter>();
    made->shortEvent = SoundEventUtil::Find(earRingingEvent);
    made->durableEvent = SoundEventUtil::Find(durableEarRingingEvent);
    made->finishParameterIndex = SoundEventUtil::GetParameterIndex(made->durableEvent, "finish_ringing");
    *instance = std::move(made);
}

GrenadeEarRingingEmitter& GrenadeEarRingingEmitter::Instance() {
    if (!*instance) throw Exception("GrenadeEarRingingEmitter is not initialized");
    return **instance;
}

void GrenadeEarRingingEmitter::PlayDurableEarRinging(float duration, Vector3 position) {
    SoundInstance ringing = durableEvent.Make();
    ringing.SetPlace({position});
    ringing.Start();
    ringings.push_back({ringing, duration});
    Sound::Deafen(duration);
}

void GrenadeEarRingingEmitter::UpdateRinging() {
    std::erase_if(ringings, [this](DurableRinging& ringing) {
        ringing.timeLeft -= Time::Delta();
        if (ringing.timeLeft >= 0) return false;
        Finish(ringing);
        return true;
    });
}

void GrenadeEarRingingEmitter::StopAll() {
    for (DurableRinging& ringing : ringings) Finish(ringing);
    ringings.clear();
}

void GrenadeEarRingingEmitter::Finish(DurableRinging& ringing) const {
    ringing.instance.SetParameter(finishParameterIndex, 1);
    ringing.instance.Release();
}

}  // namespace game
