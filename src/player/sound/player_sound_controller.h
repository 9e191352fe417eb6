#pragma once

#include <map>

#include "player/camera/footstep_listener.h"
#include "player/controller.h"
#include "player/hits/player_hit_listener.h"
#include "player/movement/movement_listener.h"
#include "player/sound/footstep_sound_player.h"
#include "player/sound/hit_sound_player.h"

namespace game {

class AmbientSoundTrigger;

// What is heard of a player: steps, jumps and landings on the ground that they are on, hits that they take,
// their death. Whoever looks through their eyes hears all of it the same everywhere; the others hear it from
// where it happens, if that is near enough to the camera.
class PlayerSoundController : public Player::Controller,
                              public IFootstepListener,
                              public IMovementListener,
                              public IPlayerHitListener {
public:
    void OnPreInitialize() override;
    void OnUpdate() override;
    void OnViewModeSet(ViewMode mode) override;

    void OnRightFootDown() override { OnFootDown(); }
    void OnLeftFootDown() override { OnFootDown(); }
    void OnMovementJump() override;
    void OnMovementLand(float landValue) override;
    void OnPlayerHit(const HitEventArgs& hit) override;
    void OnGivePlayerHit() override {}

    void VisitFields(FieldVisitor& visit) override;

private:
    struct HitPlayers {
        HitSoundPlayer fps;
        HitSoundPlayer tps;
    };

    void OnFootDown();
    const FootstepSoundPlayer& FpsFeet() const;
    // The distance from the player to the camera, in metres.
    float DistanceToCamera() const;
    // Whether the player is too far away for a step to be heard.
    bool IsFarFromCamera() const { return DistanceToCamera() > 30; }
    bool IsTeammate() const;
    void PlayHit(const HitEventArgs& hit) const;
    static bool IsCameraAttachedToShooter(const HitEventArgs& hit);

    // Seconds between two looks at the ground, from inside and from outside.
    float _surfaceTypeFpsTrackInterval = 0.1f;
    float _surfaceTypeTpsTrackInterval = 0.25f;
    // How deep the ground is looked for, from 1 m above the feet down.
    float _surfaceTypeRaycastDistance = 2;
    FootstepSoundEvents _fpsCtFootstepSound;
    FootstepSoundEvents _fpsTrFootstepSound;
    FootstepSoundEvents _tpsFootstepSound;
    HitSound _fpsBulletHitSound;
    HitSound _tpsBulletHitSound;
    HitSound _fpsKnifeHitSound;
    HitSound _tpsKnifeHitSound;
    std::string _tpsDeathSound;

    FootstepSoundPlayer fpsCtFeet;
    FootstepSoundPlayer fpsTrFeet;
    FootstepSoundPlayer tpsFeet;
    HitPlayers bulletHits;
    HitPlayers knifeHits;
    // The hit sounds of weapons that have their own.
    std::map<WeaponId, HitPlayers> customHits;
    SoundEvent deathSound;
    Ref<AmbientSoundTrigger> ambientSoundTrigger;
    // The ground under the player, see SurfaceSoundMap.
    int surfaceTypeValue = 0;
    float lastSurfaceTrackTime = 0;
};

}  // namespace game
