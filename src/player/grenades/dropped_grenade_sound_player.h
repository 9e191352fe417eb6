#pragma once

#include "engine/sound/sound_event.h"
#include "matchdata/surface_type.h"

namespace game {

class GrenadeSoundParameters;

// The sounds of one grenade that flies, bounces and rolls. Speeds run backwards: 1 is the slowest, 0 the
// fastest. Whoever looks through the thrower's eyes hears it as its thrower does.
class DroppedGrenadeSoundPlayer {
public:
    DroppedGrenadeSoundPlayer() = default;
    explicit DroppedGrenadeSoundPlayer(const GrenadeSoundParameters& parameters);

    void PlayDrop(Vector3 position, SurfaceType surface, float velocity, int throwerId) const;
    // Called in each step in which the grenade rolls.
    void UpdateRolling(Vector3 position, SurfaceType surface, float velocity, int throwerId);
    void StopRolling();
    void PlayExplosion(Vector3 position, float listenerDistance) const;

private:
    SoundEvent explosion;
    SoundEvent fpsDrop;
    SoundEvent tpsDrop;
    SoundEvent fpsRolling;
    SoundEvent tpsRolling;
    // The parameters of both variants have the same places.
    int dropSurfaceIndex = 0;
    int dropVelocityIndex = 0;
    int explosionDistanceIndex = 0;
    int rollingVelocityIndex = 0;
    int rollingSurfaceIndex = 0;
    int rollingStopIndex = 0;

    SoundInstance rollingInstance;
    bool isRolling = false;
};

}  // namespace game
