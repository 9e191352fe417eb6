#pragma once

#include "engine/objects/component.h"
#include "engine/sound/sound_event.h"

namespace game {

class CapsuleCollider;
class TraceSoundParameters;

// Lets bullets of others be heard that pass close to the camera on its object.
class BulletTraceCameraTrigger : public Component {
public:
    void Init(const TraceSoundParameters& parameters);

    // Looks at the whole way of a bullet, and plays the sound from where it comes nearest, if nothing hides
    // that place. An exception before Init.
    void CheckCollision(Vector3 tracerStart, Vector3 tracerEnd, float teamEnemy);

private:
    Ref<CapsuleCollider> triggerCollider;
    SoundEvent sound;
    int teamEnemyParameter = 0;
};

}  // namespace game
