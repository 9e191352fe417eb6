#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/client.h"
#include "engine/sound/sound_event.h"

namespace game {

// The ringing in the ears after a near detonation: a short one, or one that lasts as long as it is told to.
class GrenadeEarRingingEmitter {
public:
    // Takes the paths of both sounds. Called anew for each match.
    static void Init(const std::string& earRingingEvent, const std::string& durableEarRingingEvent);
    // An exception before Init.
    static GrenadeEarRingingEmitter& Instance();

    void PlayEarRinging() const { shortEvent.PlayOnce(); }
    // Rings for so many seconds, then fades.
    void PlayDurableEarRinging(float duration, Vector3 position);
    // Called in every frame.
    void UpdateRinging();
    void StopAll();

private:
    struct DurableRinging {
        SoundInstance instance;
        float timeLeft;
    };
    void Finish(DurableRinging& ringing) const;

    SoundEvent shortEvent;
    SoundEvent durableEvent;
    int finishParameterIndex = 0;
    std::vector<DurableRinging> ringings;

    static inline ClientLocal<std::unique_ptr<GrenadeEarRingingEmitter>> instance;
};

}  // namespace game
