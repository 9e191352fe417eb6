#pragma once

#include <functional>

#include "engine/objects/component.h"
#include "engine/sound/sound_event.h"

namespace game {

class BombExtendedParameters;
class BombIndicator;
class BombParameters;
class BombSoundParameters;
class ObjectOcclusionController;
class ParticleSystem;

// The planted bomb: it beeps and blinks faster and faster, and shows how it ends. That is decided by the
// BombManager. Hidden until Plant.
class PlantedBombController : public Component {
public:
    // Called once. RequiredComponentException when the bomb's model lacks a part.
    void PreInitialize(const Ref<BombParameters>& parameters, const Ref<BombSoundParameters>& sounds,
                       const Ref<BombExtendedParameters>& extended);

    // Shows the bomb on the ground at that point, turned by so many degrees. The server's time is that of the
    // call. Exception "Bomb already has been planted!".
    void Plant(Vector3 position, float yaw, double plantServerTime, std::function<void()> onBeep);
    void Defused();
    void Detonate();
    void OnReturnToPool();

    bool IsPlanted() const { return isPlanted; }
    bool IsDetonated() const { return isDetonated; }
    bool IsDefused() const { return isDefused; }
    // When it was planted: engine time on this client, and the room's.
    float PlantTime() const { return plantTime; }
    double PlantServerTime() const { return plantServerTime; }
    Object& Transform() const { return GetObject(); }

    void OnFrame() override;
    void OnRemoved() override { StopSounds(); }

private:
    // Seconds until it goes off; below 0 when it is overdue.
    float GetRemainingTime() const;
    float GetNextInterval(float remaining);
    void PlayBeep(int element);
    void PlayOnce(SoundInstance& sound, const std::string& event);
    void StopSounds();

    Ref<BombParameters> bombParameters;
    Ref<BombSoundParameters> soundParameters;
    Ref<BombExtendedParameters> extendedParameters;
    Ref<BombIndicator> indicator;
    Ref<ParticleSystem> explosionParticle;
    Ref<ObjectOcclusionController> occlusionController;
    SoundInstance beepSound;
    SoundInstance endSound;

    bool isPlanted = false;
    bool isDetonated = false;
    bool isDefused = false;
    // True until the last signal.
    bool isBeeping = false;
    float plantTime = 0;
    double plantServerTime = 0;
    size_t beepStep = 0;
    // Seconds until the next beep.
    float beepTimer = 0;
    std::function<void()> onBeep;
};

}  // namespace game
