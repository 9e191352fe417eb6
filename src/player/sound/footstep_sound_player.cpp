#include "player/sound/footstep_sound_player.h"

#include "matchdata/sound_parameter_names.h"

namespace game {

void FootstepSoundEvents::VisitFields(FieldVisitor& visit) {
    visit(FIELD(FootstepEvent));
    visit(FIELD(JumpEvent));
    visit(FIELD(LandEvent));
}

FootstepSoundPlayer::FootstepSoundPlayer(const FootstepSoundEvents& events)
    : footstep(SoundEventUtil::Find(events.FootstepEvent)),
      jump(SoundEventUtil::Find(events.JumpEvent)),
      land(SoundEventUtil::Find(events.LandEvent)),
      footstepSurfaceType(footstep.ParameterIndex(SoundParameterNames::SurfaceType)),
      jumpSurfaceType(jump.ParameterIndex(SoundParameterNames::SurfaceType)),
      teamEnemy(footstep.ParameterIndex(SoundParameterNames::TeamEnemy)) {}

static float TeamValue(bool teammate) {
    return teammate ? 0 : 1;
}

void FootstepSoundPlayer::PlayFootstep(float surfaceValue) const {
    footstep.PlayOnce({{footstepSurfaceType, surfaceValue}});
}

void FootstepSoundPlayer::PlayFootstep(Vector3 position, float surfaceValue, bool teammate) const {
    footstep.PlayOnceAt({position}, {{footstepSurfaceType, surfaceValue}, {teamEnemy, TeamValue(teammate)}});
}

void FootstepSoundPlayer::PlayJump() const {
    jump.PlayOnce();
}

void FootstepSoundPlayer::PlayJump(Vector3 position, bool teammate) const {
    jump.PlayOnceAt({position}, {{teamEnemy, TeamValue(teammate)}});
}

void FootstepSoundPlayer::PlayLand(float surfaceValue) const {
    land.PlayOnce({{jumpSurfaceType, surfaceValue}});
}

void FootstepSoundPlayer::PlayLand(Vector3 position, float surfaceValue, bool teammate) const {
    land.PlayOnceAt({position}, {{jumpSurfaceType, surfaceValue}, {teamEnemy, TeamValue(teammate)}});
}

}  // namespace game
