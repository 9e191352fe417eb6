#pragma once

#include "engine/objects/component.h"
#include "engine/physics/collider.h"
#include "engine/sound/sound_event.h"
#include "player/sound/ambient_sound_parameters.h"

namespace game {

// A place of the level that can be heard while the listener's body is in one of its boxes.
class AmbientSoundZone : public Component {
public:
    // Makes a zone of each box collider on the object and below it. EventNotFoundException when no loaded
    // bank has the event.
    void Init(const AmbientSoundParameters::Parameter& parameter);
    // The zone to which a box belongs; missing for other colliders.
    static Ref<AmbientSoundZone> Of(const Collider& box);
    // A body has come into a box, or left one.
    void Enter();
    void Leave();

    void OnRemoved() override { Stop(); }

private:
    void Stop();

    // Stands on each box and knows the zone.
    class ColliderTrigger;

    SoundEvent event;
    bool exitByParameter = false;
    SoundInstance sound;
    // Boxes that overlap are entered and left one by one.
    int entered = 0;
};

}  // namespace game
