#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "player/guns/accuracy_data.h"
#include "player/guns/gun_snapshot.h"
#include "player/guns/recoil_calculator.h"
#include "player/guns/sight_view_control.h"
#include "player/hits/hit_caster.h"
#include "player/weapons/weapon_controller.h"

namespace game {

enum class WeaponPartId : int32_t;
class GunSoundController;
struct BulletRayMessage;

// A firearm. On its holder's client the buttons drive it (ExecuteCommands): it is taken out, reloads, aims
// and fires. Everywhere else it follows snapshots, and shows the shots that they tell of. Times are seconds
// of LocalTime, angles degrees.
class GunController : public WeaponController {
public:
    GunController();
    ~GunController() override;

    // --- ammunition ---

    // Rounds carried beside the magazine. With infinite ammunition always the full reserve, and setting it
    // does nothing.
    int16_t Capacity() const;
    void SetCapacity(int16_t value);
    // Rounds now in the magazine, not its size.
    int16_t MagazineCapacity() const { return magazineAmmo; }
    void SetMagazineCapacity(int16_t value) { magazineAmmo = value; }
    // Nothing left to shoot with.
    bool IsCapacityEmpty() const { return Capacity() == 0 && magazineAmmo == 0; }
    // A quarter of the magazine or less.
    bool IsCriticalMagazineAmmo() const;
    bool InfinityAmmo() const { return infinityAmmo; }
    void SetInfinityAmmo(bool value) { infinityAmmo = value; }

    // --- shots ---

    // When the last one was due; 0 before the first.
    float TimeFired() const { return timeFired; }
    // The same in real time of the program.
    float TimeFired2() const { return timeFired2; }
    // Counts on with each.
    int32_t ShotId() const { return shotId; }
    // How far along its pattern the recoil is.
    float RecoilProgress() const { return recoil ? recoil->Progress() : 0; }
    // Kept up to date in first person only.
    AccuracyData GetAccuracyData() const override { return accuracyData; }

    // --- aiming ---

    AimingState CurrentAimingMode() const { return aimingState.current; }
    // Through a collimator sight, or on the way there or back.
    bool IsAimingCollimator() const;
    const game::SightViewControl& SightViewControl() const { return *sightViewControl; }

    const Ref<game::GunParameters>& GunParameters() const { return gunParameters; }
    GunState CurrentGunState() const { return gunState.current; }

    // --- as every weapon ---

    game::WeaponType WeaponType() const override { return game::WeaponType::Gun; }
    void PreInitialize(const WeaponAssets& assets) override;
    void Initialize(int ownerId, InventoryItemId skinId) override;
    void OnReturnToPool() override;
    void SetAsPrimary(float localTime) override;
    void SetAsSecondary() override;
    void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) override;
    std::shared_ptr<WeaponSnapshot> GetSnapshot() override;
    void SetSnapshot(const std::shared_ptr<WeaponSnapshot>& received) override;

private:
    bool IsReady() const { return gunState.current == GunState::Ready; }
    void FillUp();

    // --- gun_controller.cpp: taking out, reloading, looking at it ---

    void UpdateGunState();
    void TakeOut();
    void ReloadMagazine();
    void InsertRounds();
    bool CanReload() const;
    void Reload();
    void TryInspect();

    // --- gun_firing.cpp ---

    // Also ends a reload round by round.
    bool CanFire();
    // The last shot of a burst makes no sound of its own.
    void Fire(bool playSound);
    // The ways of all pellets of a shell, within so many degrees around the direction.
    std::vector<BulletRayMessage> BuildPelletRays(Vector3 direction, float scale) const;
    // Casts them, shows what they meet, and tells everybody whom they hit.
    std::vector<ShotMessage> CastBullets(Vector3 direction, const std::vector<BulletRayMessage>& rays);
    // The flash, and the case that flies out.
    void ShowFiring();
    void PlayShotSound();
    // Of an empty gun, once for each pull of the trigger.
    void Click();
    // The marks now, the tracer at the end of the step.
    void ShowShot(Vector3 start, Vector3 end, const std::vector<SurfaceHitMessage>& hits);
    void EmitTracers();
    // The muzzle as it is seen; the given point when nobody sees it.
    Vector3 GetTracerStart(Vector3 point) const;

    // --- gun_accuracy.cpp ---

    void UpdateAccuracy();
    // By recoil and by chance: x up, y to the right.
    Vector2 GetShotDeviation(const RecoilState& state, float dispersion) const;
    // Kicks the view in first person, then lets the tracers fly.
    void UpdateCameraRecoil();

    // --- gun_aiming.cpp ---

    // On other clients the states come from snapshots, and only what they look like is applied.
    void UpdateAiming(bool allowTransitions);
    void UpdateCollimator(bool allowTransitions);
    void UpdateScope(bool allowTransitions);
    void ResetSight();
    void HideSightParts(float progress);
    void ShowSightParts(float progress);
    void ShowPart(WeaponPartId id, bool visible);
    // What the scope shows instead of arms and weapon.
    void SetScopeView(bool on);

    // --- gun_replay.cpp ---

    void StoreReceivedShots(const std::vector<std::shared_ptr<const ShotsEventMessage>>& incoming);
    // Shows all that has happened up to LocalTime.
    void Replay();

    Ref<game::GunParameters> gunParameters;
    Ref<GunSoundController> soundController;
    Ref<Object> muzzlePoint;
    std::unique_ptr<game::SightViewControl> sightViewControl;
    std::optional<RecoilCalculator> recoil;

    int16_t magazineAmmo = 0;
    int16_t reserveAmmo = 0;
    bool infinityAmmo = false;

    TimedState<GunState> gunState;
    TimedState<AimingState> aimingState;
    // Of a reload round by round: which one it is at, counted from 1, and whether it is still to go in.
    int insertedRounds = 0;
    bool roundInsertPending = false;

    // Seconds from one shot to the next.
    float shotInterval = 0;
    float timeFired = 0;
    float timeFired2 = 0;
    int32_t shotId = -1;
    // Since a burst began.
    bool isShooting = false;
    // Since the trigger was pulled.
    bool hasClicked = false;

    // By stance and aiming, smoothed: on recoil and on chance.
    float recoilMultiplier = 1;
    float accuracyMultiplier = 1;
    // What moving adds to chance.
    float additiveDispersion = 1;
    AccuracyData accuracyData;

    struct Tracer {
        Vector3 start;
        Vector3 end;
    };
    // They start from where the muzzle is once the view has been kicked.
    std::vector<Tracer> pendingTracers;

    // Fired here, for the next snapshot.
    std::vector<std::shared_ptr<const ShotsEventMessage>> pendingShots;
    // Fired elsewhere: the last ones, played or not.
    std::vector<std::shared_ptr<const ShotsEventMessage>> receivedShots;
    float lastPlayedShotTime = -1;
    std::shared_ptr<GunSnapshot> snapshot;
};

}  // namespace game
