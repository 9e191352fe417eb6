#pragma once

#include "player/weapons/weapon_animation_parameters.h"
#include "player/weapons/weapon_component.h"

namespace game {

class WeaponSoundController;

// Shows and hides parts of a weapon as its animation wants it, and plays the animation's sounds: here at
// once, and on other clients when their playback gets there.
class WeaponAnimationEventController : public Inventory::Controller {
public:
    WeaponAnimationEventController();

    // Runs the clip's events: it has come to this time within the last step.
    void Evaluate(const WeaponAnimationClip& clip, float normalizedTime, float deltaTime, float time);
    // Plays the sound on this client only.
    void CallEvent(WeaponAnimationEventType type);

    // The sounds since the last call, at most the newest 3.
    WeaponAnimationEvents GetBufferedEvents() { return eventBuffer.TakeBufferedEvents(); }
    void SetEvents(const WeaponAnimationEvents& events) { eventBuffer.SetEvents(events); }
    void EvaluateEvents(float time) { eventBuffer.HandleEvents(time); }
    void Reset() { eventBuffer.Reset(); }

    void PreInitialize(const WeaponAssets& assets) override;

private:
    Ref<WeaponSoundController> soundController;
    TimedEventBuffer<WeaponAnimationEventPayload> eventBuffer;
};

}  // namespace game
