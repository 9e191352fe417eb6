#include "player/sound/player_sound_controller.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "core/world/main_camera.h"
#include "engine/objects/loop.h"
#include "engine/physics/character_mover.h"
#include "matchdata/player_properties.h"
#include "matchdata/sound_parameter_names.h"
#include "matchdata/surface_type.h"
#include "player/camera/player_main_camera.h"
#include "player/sound/ambient_sound_trigger.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_sound_parameters.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(PlayerSoundController);

void PlayerSoundController::OnPreInitialize() {
    Controller::OnPreInitialize();
    fpsCtFeet = FootstepSoundPlayer(_fpsCtFootstepSound);
    fpsTrFeet = FootstepSoundPlayer(_fpsTrFootstepSound);
    tpsFeet = FootstepSoundPlayer(_tpsFootstepSound);
    bulletHits = {HitSoundPlayer(_fpsBulletHitSound), HitSoundPlayer(_tpsBulletHitSound, 15)};
    knifeHits = {HitSoundPlayer(_fpsKnifeHitSound), HitSoundPlayer(_tpsKnifeHitSound, 10.5f)};
    deathSound = SoundEventUtil::Find(_tpsDeathSound);
    ambientSoundTrigger = AmbientSoundTrigger::Create(*GetRequiredComponent<CharacterMover>(*this));
    for (const auto& [id, parameters] : WeaponManager::Instance()->GetCustomHitSoundParameters()) {
        customHits[id] = {HitSoundPlayer(parameters->FpsHitSound()),
                          HitSoundPlayer(parameters->TpsHitSound(), parameters->TpsHitSoundDistance())};
    }
}

void PlayerSoundController::OnViewModeSet(ViewMode mode) {
    Controller::OnViewModeSet(mode);
    ambientSoundTrigger->GetObject().SetActive(mode == ViewMode::FPS);
}

void PlayerSoundController::OnUpdate() {
    Controller::OnUpdate();
    const bool isFps = IsFpsViewMode();
    if (!isFps && IsFarFromCamera()) return;
    const float interval = isFps ? _surfaceTypeFpsTrackInterval : _surfaceTypeTpsTrackInterval;
    if (Time::Now() - lastSurfaceTrackTime < interval) return;
    lastSurfaceTrackTime = Time::Now();
    const Vector3 up = Transform().Up();
    const std::optional<RayHit> ground = Physics::CastRay(
        Transform().Position() + up, -up, _surfaceTypeRaycastDistance, Layers::MaskOf(Layers::Bullet));
    if (!ground) return;
    const SurfaceType surface = SurfaceTypeTags::GetSurfaceType(ground->collider->GetObject().Tag());
    surfaceTypeValue = SurfaceSoundMap::GetSurfaceTypeValue(surface);
}

void PlayerSoundController::OnFootDown() {
    if (IsFpsViewMode()) {
        FpsFeet().PlayFootstep(float(surfaceTypeValue));
    } else if (!IsFarFromCamera()) {
        tpsFeet.PlayFootstep(Transform().Position(), float(surfaceTypeValue), IsTeammate());
    }
}

void PlayerSoundController::OnMovementJump() {
    if (IsFpsViewMode()) {
        FpsFeet().PlayJump();
    } else if (!IsFarFromCamera()) {
        tpsFeet.PlayJump(Transform().Position(), IsTeammate());
    }
}

void PlayerSoundController::OnMovementLand(float landValue) {
    if (IsFpsViewMode()) {
        FpsFeet().PlayLand(float(surfaceTypeValue));
    } else if (!IsFarFromCamera()) {
        tpsFeet.PlayLand(Transform().Position(), float(surfaceTypeValue), IsTeammate());
    }
}

void PlayerSoundController::OnPlayerHit(const HitEventArgs& hit) {
    PlayHit(hit);
    // A head makes its own last sound.
    if (PlayerProperties::IsDead(hit.Victim) && !hit.IsHeadshot && DistanceToCamera() <= 8)
        deathSound.PlayOnceAt({hit.HitsMessage.FirstHit().Point});
}

void PlayerSoundController::PlayHit(const HitEventArgs& hit) const {
    const WeaponId weapon = hit.WeaponParameters->Id();
    const bool isKnife = WeaponIdExtensions::IsKnife(weapon);
    const auto custom = customHits.find(weapon);
    // Grenades and the bomb are loud enough.
    if (custom == customHits.end() && !isKnife && !WeaponIdExtensions::IsGun(weapon)) return;

    const HitPlayers& players = custom != customHits.end() ? custom->second
                                : isKnife                  ? knifeHits
                                                           : bulletHits;
    const bool hasHelmet = PlayerProperties::HasHelmet(Player());
    // A knife is felt by the hand that leads it, too.
    if (IsFpsViewMode() || (isKnife && IsCameraAttachedToShooter(hit)))
        return players.fps.Play(hit.IsHeadshot, hasHelmet, hit.Damage);
    const Vector3 point = hit.HitsMessage.FirstHit().Point;
    const float distance = &players == &bulletHits
                               ? Vector3::Distance(point, MainCamera::Instance()->Transform().Position())
                               : DistanceToCamera();
    if (distance <= players.tps.MaxDistance()) players.tps.Play(point, hit.IsHeadshot, hasHelmet);
}

bool PlayerSoundController::IsCameraAttachedToShooter(const HitEventArgs& hit) {
    try {
        return PlayerMainCamera::Instance()->IsAttachedTo(hit.Shooter.Number());
    } catch (...) {
        LoggerOf<PlayerSoundController>().Error(std::current_exception());
        return false;
    }
}

const FootstepSoundPlayer& PlayerSoundController::FpsFeet() const {
    return GetTeam() == Team::Ct ? fpsCtFeet : fpsTrFeet;
}

float PlayerSoundController::DistanceToCamera() const {
    return Vector3::Distance(Transform().Position(), MainCamera::Instance()->Transform().Position());
}

bool PlayerSoundController::IsTeammate() const {
    return SoundParameterNames::GetTeamValue(GetTeam()) == 0;
}

void PlayerSoundController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(_surfaceTypeFpsTrackInterval));
    visit(FIELD(_surfaceTypeTpsTrackInterval));
    visit(FIELD(_surfaceTypeRaycastDistance));
    visit(FIELD(_fpsCtFootstepSound));
    visit(FIELD(_fpsTrFootstepSound));
    visit(FIELD(_tpsFootstepSound));
    visit(FIELD(_fpsBulletHitSound));
    visit(FIELD(_tpsBulletHitSound));
    visit(FIELD(_fpsKnifeHitSound));
    visit(FIELD(_tpsKnifeHitSound));
    visit(FIELD(_tpsDeathSound));
}

}  // namespace game
