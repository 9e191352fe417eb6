#include "player/knife/knife_controller.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/maths/random.h"
#include "engine/render/camera.h"
#include "player/animation/mecanim_controller.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/hit_caster.h"
#include "player/hits/player_hit_controller.h"
#include "player/knife/knife_hit_detector.h"
#include "player/knife/knife_snapshot.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_sound_controller.h"

namespace game {

namespace {

// Seconds in which the character's animator is asked again until it takes the knife: it may have been busy.
constexpr float TakeCommandWindow = 0.5f;

}  // namespace

void KnifeController::PreInitialize(const WeaponAssets& assets) {
    WeaponController::PreInitialize(assets);
    soundController = GetRequiredComponent<WeaponSoundController>(*this);
    knifeParameters = Ref<KnifeParameters>(&dynamic_cast<KnifeParameters&>(*assets.WeaponParameters));
}

void KnifeController::SetPlayer(const Ref<PlayerController>& player) {
    WeaponController::SetPlayer(player);
    lastHitTime = 0;
}

void KnifeController::SetAsPrimary(float localTime) {
    WeaponController::SetAsPrimary(localTime);
    takeTime = localTime;
    isTaken = false;
}

void KnifeController::ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) {
    WeaponController::ExecuteCommands(flags, deltaTime, localTime);
    if (!isTaken && LocalTime() - takeTime < TakeCommandWindow) isTaken = BeginTaking();
    if (flags.Fire) Attack();
    if ((flags.Reload || flags.Inspect) && knifeParameters->Inspectable()) Mecanim()->SetInspecting();
}

void KnifeController::Attack() {
    if (LocalTime() - lastHitTime < knifeParameters->HitInterval()) return;
    lastHitTime = LocalTime();
    // The stroke must not be cut short.
    isTaken = true;
    Mecanim()->SetShootType(Random::Range(0, 2));
    Mecanim()->SetShooting();

    const Object& eyes = *Player()->MainCameraHolder();
    const Vector3 direction = eyes.DirectionToWorld(Vector3::Forward + knifeParameters->AdditiveHitVector3());
    const KnifeHitResolver damage(1, knifeParameters->ArmorPenetration(), knifeParameters->HitImpulse(),
                                  knifeParameters->Damage(), knifeParameters->BackDamage());
    const HitCastResult cast =
        HitCaster::CastHits(eyes.Position(), direction, knifeParameters->HitRadius(), damage);
    HitPlayer(direction, damage);
    SurfaceImpactsEmitter::Instance()->Emit(WeaponId(), cast.SurfaceHits, Player()->ViewMode(),
                                            soundController->GetTeammateValue());
}

void KnifeController::HitPlayer(Vector3 direction, const KnifeHitResolver& damage) {
    const Ref<Camera>& camera = Player()->MainCamera();
    if (!camera) {
        LoggerOf<KnifeController>().Error("Camera is necessary to process hit");
        return;
    }
    const Ref<PlayerHitController>& self = Player()->HitController();
    const std::optional<KnifeHit> hit = KnifeHitDetector::Detect(*camera, *knifeParameters, damage, *self);
    if (!hit) return;
    hit->victim->StrictHit({.position = {},
                            .direction = direction,
                            .weaponId = WeaponId(),
                            .weaponOwnerId = OwnerId(),
                            .skinId = int32_t(SkinId()),
                            .hits = {hit->info}},
                           self);
}

std::shared_ptr<WeaponSnapshot> KnifeController::GetSnapshot() {
    if (!snapshot) snapshot = std::make_shared<KnifeSnapshot>();
    snapshot->Events = AnimationController()->GetSyncEvets();
    return snapshot;
}

void KnifeController::SetSnapshot(const std::shared_ptr<WeaponSnapshot>& received) {
    WeaponController::SetSnapshot(received);
    AnimationController()->SetSyncEvents(received->Events);
    AnimationController()->HandleSyncEvents(LocalTime());
}

REGISTER_CLASS(KnifeController);

}  // namespace game
