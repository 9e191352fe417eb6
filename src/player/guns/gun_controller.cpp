#include "player/guns/gun_controller.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/maths/random.h"
#include "player/animation/mecanim_controller.h"
#include "player/guns/gun_sound_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_map.h"

namespace game {

REGISTER_CLASS(GunController);

namespace {

// How long after it was told to the character may still begin to take out or to reload.
constexpr float AnimationWindow = 0.5f;

}  // namespace

GunController::GunController() = default;
GunController::~GunController() = default;

// --- ammunition ---

int16_t GunController::Capacity() const {
    return infinityAmmo ? gunParameters->Ammunition().Capacity() : reserveAmmo;
}

void GunController::SetCapacity(int16_t value) {
    if (!infinityAmmo) reserveAmmo = value;
}

bool GunController::IsCriticalMagazineAmmo() const {
    return magazineAmmo <= int(float(gunParameters->Ammunition().MagazineCapacity()) * 0.25f);
}

// --- its way to a player and back ---

void GunController::PreInitialize(const WeaponAssets& assets) {
    WeaponController::PreInitialize(assets);
    gunParameters = Ref<game::GunParameters>(&dynamic_cast<game::GunParameters&>(*assets.WeaponParameters));
    soundController = GetRequiredComponent<GunSoundController>(*this);
    shotInterval = 60 / float(gunParameters->FireRate());
    sightViewControl = std::make_unique<game::SightViewControl>(gunParameters);
    muzzlePoint = WeaponMap()->MuzzlePoint();
    if (!muzzlePoint) {
        LoggerOf<GunController>().Error(
            FormatText("Weapon {0} is not valid, {1} not found", GetObject().Name(), "MuzzlePoint"));
        muzzlePoint = &GetObject();
    }
    FillUp();
}

void GunController::Initialize(int ownerId, InventoryItemId skinId) {
    WeaponController::Initialize(ownerId, skinId);
    infinityAmmo = WeaponManager::Instance()->HasInfinityAmmo();
    FillUp();
    snapshot = std::make_shared<GunSnapshot>();
    pendingShots.clear();
    receivedShots.clear();
    lastPlayedShotTime = -1;
    aimingState.SetState(AimingState::NotAiming, LocalTime());
    shotId = 0;
    isShooting = false;
    recoilMultiplier = 1;
    accuracyMultiplier = 1;
}

void GunController::FillUp() {
    magazineAmmo = gunParameters->Ammunition().MagazineCapacity();
    reserveAmmo = gunParameters->Ammunition().Capacity();
    recoil.emplace(gunParameters);
    timeFired = 0;
}

void GunController::OnReturnToPool() {
    soundController->StopShooting();
    WeaponController::OnReturnToPool();
}

void GunController::SetAsPrimary(float localTime) {
    WeaponController::SetAsPrimary(localTime);
    gunState.SetState(GunState::TryToSwitch, LocalTime());
    ResetSight();
}

void GunController::SetAsSecondary() {
    WeaponController::SetAsSecondary();
    soundController->StopShooting();
}

void GunController::OnAnimatorStateSet() {
    WeaponController::OnAnimatorStateSet();
    const game::MecanimController& mecanim = *Mecanim();
    const bool isStill = IsFpsViewMode() ? mecanim.IsIdlingOrInspectWeapon(AnimationWeaponName())
                                         : mecanim.IsIdlingWeapon(AnimationWeaponName());
    if (isStill) {
        LodGroup()->CombineMesh();
    } else {
        LodGroup()->SplitMesh();
    }
}

// --- the holder's step ---

void GunController::ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) {
    WeaponController::ExecuteCommands(flags, deltaTime, localTime);
    UpdateAccuracy();
    UpdateGunState();
    UpdateAiming(true);
    Mecanim()->SetRecoilProgress(AnimationController()->EvaluateRecoilAnimation(LocalTime()));

    if (flags.Inspect) TryInspect();

    if (flags.Fire) {
        if (CanFire()) Fire(true);
    } else if (isShooting) {
        if (CanFire()) Fire(false);
        isShooting = false;
        soundController->StopShooting();
    }

    if (flags.Reload) {
        const bool isFull = magazineAmmo == gunParameters->Ammunition().MagazineCapacity();
        if (isFull || Capacity() == 0) TryInspect();
        if (CanReload()) gunState.SetState(GunState::PreReload, LocalTime());
    }
    UpdateCameraRecoil();
}

void GunController::TryInspect() {
    const bool isAtRest =
        gunParameters->SightType() == SightType::Default || aimingState.current == AimingState::NotAiming;
    if (!gunParameters->Inspectable() || !IsReady() || !isAtRest) return;
    if (gunParameters->InspectableBonus() && Random::Range(0, 50) == 1) {
        Mecanim()->SetInspectingBonus();
    } else {
        Mecanim()->SetInspecting();
    }
}

// --- taking out and reloading ---

bool GunController::CanReload() const {
    const bool isSightMoving = gunParameters->SightType() == SightType::CollimatorSight &&
                               aimingState.current != AimingState::Aiming &&
                               aimingState.current != AimingState::NotAiming;
    return IsReady() && Capacity() > 0 && magazineAmmo < gunParameters->Ammunition().MagazineCapacity() &&
           !isSightMoving;
}

void GunController::Reload() {
    insertedRounds = 1;
    roundInsertPending = true;
    soundController->StopShooting();
    Mecanim()->SetReloading();
    gunState.SetState(GunState::Reloading, LocalTime());
}

void GunController::UpdateGunState() {
    const float time = LocalTime();
    if (gunState.current == GunState::PreReload && time - timeFired > gunParameters->PreReloadTime())
        Reload();

    switch (gunState.current) {
        case GunState::TryToSwitch:
            gunState.SetState(GunState::Switching, time);
            return;
        case GunState::Switching:
            TakeOut();
            break;
        case GunState::Reloading:
            if (gunParameters->ReloadType() == ReloadType::Magazine) {
                ReloadMagazine();
            } else {
                InsertRounds();
            }
            return;
        case GunState::PreReload:
        case GunState::Ready:
            break;
    }

    if (!IsReady() || magazineAmmo > 0 || Capacity() < 1) return;
    if (IsAimingCollimator()) {
        Reload();
    } else {
        soundController->StopShooting();
        gunState.SetState(GunState::PreReload, time);
    }
}

void GunController::TakeOut() {
    const float elapsed = LocalTime() - gunState.changeTime;
    if (elapsed > gunParameters->TakeDuration()) {
        gunState.SetState(GunState::Ready, LocalTime());
    } else if (elapsed < AnimationWindow && gunState.changed) {
        // No longer once they have begun: with a pistol they are done before the window is over.
        gunState.changed = !BeginTaking();
    }
}

void GunController::ReloadMagazine() {
    const float elapsed = LocalTime() - gunState.changeTime;
    if (elapsed > gunParameters->ReloadDuration()) {
        gunState.SetState(GunState::Ready, LocalTime());
    } else if (elapsed < AnimationWindow && !Mecanim()->IsReloadingWeapon(AnimationWeaponName())) {
        Mecanim()->SetWeaponNO(int(AnimationWeaponId()));
        Mecanim()->SetReloading();
    }
    if (elapsed <= gunParameters->MagazineInsertTime()) return;
    // What was left in the old magazine isn't lost.
    SetCapacity(int16_t(Capacity() + magazineAmmo));
    magazineAmmo = std::min(Capacity(), gunParameters->Ammunition().MagazineCapacity());
    SetCapacity(int16_t(Capacity() - magazineAmmo));
}

void GunController::InsertRounds() {
    // Since the present round was to be in.
    const float elapsed = LocalTime() - gunState.changeTime - gunParameters->ReloadStartOffset() -
                          float(insertedRounds) * gunParameters->RoundInsertDuration();
    if (elapsed > gunParameters->RoundInsertOffset() && roundInsertPending) {
        ++magazineAmmo;
        SetCapacity(int16_t(Capacity() - 1));
        roundInsertPending = false;
        if (Capacity() == 0 || magazineAmmo == gunParameters->Ammunition().MagazineCapacity()) {
            gunState.SetState(GunState::Ready, LocalTime());
            Mecanim()->FinishReload();
            return;
        }
    }
    if (elapsed > 0) {
        ++insertedRounds;
        Mecanim()->InsertRound();
        roundInsertPending = true;
    }
}

}  // namespace game
