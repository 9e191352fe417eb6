#include "player/grenades/dropped_grenade_sound_player.h"

#include "matchdata/sound_parameter_names.h"
#include "player/camera/player_main_camera.h"
#include "player/grenades/grenade_sound_parameters.h"

namespace game {

static float SurfaceValue(SurfaceType surface) {
    return float(SurfaceSoundMap::GetSurfaceTypeValue(surface));
}

static const SoundEvent& Choose(const SoundEvent& fps, const SoundEvent& tps, int throwerId) {
    return PlayerMainCamera::Instance()->IsAttachedTo(throwerId) ? fps : tps;
}

DroppedGrenadeSoundPlayer::DroppedGrenadeSoundPlayer(const GrenadeSoundParameters& parameters)
    : explosion(SoundEventUtil::Find(parameters.ExplosionSoundEvent())),
      fpsDrop(SoundEventUtil::Find(parameters.FpsDropSoundEvent())),
      tpsDrop(SoundEventUtil::Find(parameters.TpsDropSoundEvent())),
      fpsRolling(SoundEventUtil::Find(parameters.FpsRollingSoundEvent())),
      tpsRolling(SoundEventUtil::Find(parameters.TpsRollingSoundEvent())),
      dropSurfaceIndex(SoundEventUtil::GetParameterIndex(fpsDrop, SoundParameterNames::SurfaceType)),
      dropVelocityIndex(SoundEventUtil::GetParameterIndex(fpsDrop, "velocity")),
      explosionDistanceIndex(SoundEventUtil::GetParameterIndex(explosion, "Distance_enemy")),
      rollingVelocityIndex(SoundEventUtil::GetParameterIndex(fpsRolling, "velocity")),
      rollingSurfaceIndex(SoundEventUtil::GetParameterIndex(fpsRolling, SoundParameterNames::SurfaceType)),
      rollingStopIndex(SoundEventUtil::GetParameterIndex(fpsRolling, "roll_stop")) {}

void DroppedGrenadeSoundPlayer::PlayDrop(Vector3 position, SurfaceType surface, float velocity,
                                         int throwerId) const {
    Choose(fpsDrop, tpsDrop, throwerId)
        .PlayOnceAt({position}, {{dropSurfaceIndex, SurfaceValue(surface)}, {dropVelocityIndex, velocity}});
}

void DroppedGrenadeSoundPlayer::UpdateRolling(Vector3 position, SurfaceType surface, float velocity,
                                              int throwerId) {
    if (!isRolling) rollingInstance = Choose(fpsRolling, tpsRolling, throwerId).Make();
    rollingInstance.SetParameter(rollingSurfaceIndex, SurfaceValue(surface));
    rollingInstance.SetParameter(rollingVelocityIndex, velocity);
    rollingInstance.SetPlace({position});
    if (isRolling) return;
    rollingInstance.SetParameter(rollingStopIndex, 0);
    rollingInstance.Start();
    isRolling = true;
}

void DroppedGrenadeSoundPlayer::StopRolling() {
    if (!isRolling) return;
    // The sound ends by itself then.
    rollingInstance.SetParameter(rollingStopIndex, 1);
    rollingInstance.Release();
    isRolling = false;
}

void DroppedGrenadeSoundPlayer::PlayExplosion(Vector3 position, float listenerDistance) const {
    explosion.PlayOnceAt({position}, {{explosionDistanceIndex, listenerDistance}});
}

}  // namespace game
