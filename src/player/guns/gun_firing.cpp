#include <algorithm>
#include <utility>

#include "engine/base/error.h"
#include "engine/maths/random.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "player/aim/aim_controller.h"
#include "player/animation/mecanim_controller.h"
#include "player/effects/bullet_trace_emitter.h"
#include "player/effects/muzzle_flash_emitter.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/guns/bullet_ray_message.h"
#include "player/guns/gun_controller.h"
#include "player/guns/gun_sound_controller.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/player_hit_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_map.h"

namespace game {

namespace {

// Turned about the two axes of the view: up by pitch, then to the right by yaw; degrees.
Vector3 Turn(Vector3 direction, const Object& view, Vector2 pitchAndYaw) {
    const Vector3 turned = Quaternion::AngleAxis(pitchAndYaw.y, view.Up()) * direction;
    return Quaternion::AngleAxis(-pitchAndYaw.x, view.Right()) * turned;
}

}  // namespace

// Seconds by which clocks round. A shot that is due with a frame isn't put off to the next one for that.
static constexpr float rounding = 0.0005f;

bool GunController::CanFire() {
    const float sinceShot = LocalTime() - timeFired;
    if (sinceShot < 0)
        throw InvalidOperationException("Invalid time! TimeFired can't be more than LocalTime");
    if (sinceShot < shotInterval - rounding) return false;
    if (gunParameters->ReloadType() == ReloadType::Magazine) return IsReady();
    // A shot ends a reload round by round.
    if ((!IsReady() && gunState.current != GunState::Reloading) || magazineAmmo < 1) return false;
    gunState.SetState(GunState::Ready, LocalTime());
    return true;
}

void GunController::Fire(bool playSound) {
    if (magazineAmmo < 1) return soundController->StopShooting();
    ++shotId;
    --magazineAmmo;
    // Within a burst shots are due at even intervals, whatever the frames. One that has fallen behind by more
    // than a frame begins anew.
    const float due = std::min(timeFired + shotInterval, LocalTime());
    timeFired = isShooting && due > LocalTime() - DeltaTime() - rounding ? due : LocalTime();
    timeFired2 = Time::UnscaledNow();
    isShooting = true;

    // Bullets follow all of the recoil, from where the player aims: the kick of the view is taken back first.
    const bool isShell = gunParameters->AmmunitionType() == AmmunitionType::ShotgunShell;
    const RecoilState state = recoil->RegisterShot(timeFired);
    Object& view = *Player()->MainCameraHolder();
    view.SetLocalRotation({});
    const Vector3 origin = view.Position();
    const Vector3 direction =
        Turn(view.Forward(), view, GetShotDeviation(state, isShell ? 0 : state.AngleDispertion));

    const std::vector<BulletRayMessage> rays =
        isShell ? BuildPelletRays(direction, state.AngleDispertion * accuracyMultiplier)
                : std::vector<BulletRayMessage>{{origin, direction}};
    auto event = std::make_shared<ShotsEventMessage>();
    event->time = timeFired;
    event->shots = CastBullets(direction, rays);
    pendingShots.push_back(std::move(event));

    ShowFiring();
    WeaponManager::Instance()->OnShootEvent(this);
    if (playSound) PlayShotSound();
    AnimationController()->OnWeaponShoot(LocalTime());
    if (!IsAimingCollimator()) Mecanim()->SetShooting();
}

std::vector<BulletRayMessage> GunController::BuildPelletRays(Vector3 direction, float scale) const {
    const Object& view = *Player()->MainCameraHolder();
    std::vector<BulletRayMessage> rays;
    float innerRadius = 0;
    for (const ShotDispertion& circle : gunParameters->ShotgunShellParameters().ShotDispertionCircles) {
        const float sector = 360 / float(std::max(circle.Sectors, 1));
        for (int i = 0; i < circle.Sectors; ++i) {
            const float radius = Random::Range(innerRadius, circle.RadiusRatio) * scale;
            const float angle = Random::Range(float(i) * sector, float(i + 1) * sector);
            const Vector2 place = (Quaternion::AngleAxis(angle, Vector3::Forward) * Vector3::Up).XY();
            rays.push_back({view.Position(), Turn(direction, view, place * radius)});
        }
        innerRadius = circle.RadiusRatio;
    }
    return rays;
}

std::vector<ShotMessage> GunController::CastBullets(Vector3 direction,
                                                    const std::vector<BulletRayMessage>& rays) {
    const DamageCalculator damage(float(gunParameters->PenetrationPower()), gunParameters->ArmorPenetration(),
                                  gunParameters->Impulse(), gunParameters->Damage());
    std::vector<ShotMessage> shots;
    std::vector<PlayerHits> victims;
    for (const BulletRayMessage& ray : rays) {
        HitCastResult cast = HitCaster::CastHits(ray.Origin, ray.Direction, HitCaster::DefaultRange, damage,
                                                 Player()->HitController());
        for (const PlayerHits& met : cast.PlayerHits) AddHits(victims, met.player, met.hits);
        ShowShot(muzzlePoint->Position(), cast.End, cast.SurfaceHits);
        shots.push_back({cast.Start, cast.End, std::move(cast.SurfaceHits), recoil->CreateMessage()});
    }
    for (const PlayerHits& victim : victims) {
        HitsMessage message{.position = victim.player->Transform().Position(),
                            .direction = direction,
                            .weaponId = WeaponId(),
                            .weaponOwnerId = OwnerId(),
                            .skinId = int32_t(SkinId()),
                            .hits = victim.hits};
        victim.player->StrictHit(message, Player()->HitController());
    }
    return shots;
}

// --- what is seen and heard ---

void GunController::ShowFiring() {
    if (!IsActive()) return;
    if (IsTpsViewMode()) Player()->AimController()->Recoil();
    if (WeaponMap()->Shells()) WeaponMap()->Shells()->Play();
    if (gunParameters->MuzzleFlashType() != MuzzleFlashType::None)
        MuzzleFlashEmitter::Instance()->Emit(gunParameters->MuzzleFlashType(), *muzzlePoint, IsFpsViewMode());
}

void GunController::PlayShotSound() {
    soundController->PlayShooting(IsFpsViewMode() && IsCriticalMagazineAmmo(), timeFired);
}

void GunController::ShowShot(Vector3 start, Vector3 end, const std::vector<SurfaceHitMessage>& hits) {
    SurfaceImpactsEmitter::Instance()->Emit(WeaponId(), hits, IsFpsViewMode() ? ViewMode::FPS : ViewMode::TPS,
                                            soundController->GetTeammateValue());
    pendingTracers.push_back({start, end});
}

void GunController::EmitTracers() {
    for (const Tracer& tracer : pendingTracers) {
        BulletTraceEmitter::Instance()->Emit(GetTracerStart(tracer.start), tracer.end,
                                             gunParameters->BulletTraceType(), IsTpsViewMode(),
                                             IsAimingCollimator(), soundController->GetTeammateValue());
    }
    pendingTracers.clear();
}

Vector3 GunController::GetTracerStart(Vector3 point) const {
    const Ref<Camera>& armsCamera = Player()->FpsCamera();
    const Ref<Camera>& worldCamera = Player()->MainCamera();
    if (IsFpsViewMode() && armsCamera && worldCamera) {
        // The two cameras show the same point of the picture from different fields of view.
        Vector3 inView = armsCamera->WorldToViewport(muzzlePoint->Position());
        inView.z = 0.5f;
        return worldCamera->ViewportToWorld(inView);
    }
    return Player()->PlayerOcclusionController()->IsVisible() ? muzzlePoint->Position() : point;
}

}  // namespace game
