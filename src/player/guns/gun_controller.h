#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "player/guns/gun_snapshot.h"
#include "player/guns/recoil_calculator.h"
#include "player/guns/sight_view_control.h"
#include "player/hits/hit_caster.h"
#include "player/weapons/accuracy_data.h"
#include "player/weapons/weapon_controller.h"

namespace game {

enum class WeaponPartId : int32_t;
class GunSoundController;
struct BulletRayMessage;

// A gun: it fires, reloads and aims. On its holder's client the buttons drive it (ExecuteCommands).
// Everywhere else it follows snapshots, and shows the shots that they tell of. Times are seconds of
// LocalTime, angles degrees.
//
// A shot goes astray by the recoil pattern (RecoilCalculator) and by chance (spread, here "dispersion").
// CastBullets finds whom it hits, on the shooter's client.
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
    // No round is left, in the magazine or beside it.
    bool IsCapacityEmpty() const { return Capacity() == 0 && magazineAmmo == 0; }
    // The magazine is a quarter full or less.
    bool IsCriticalMagazineAmmo() const;
    bool InfinityAmmo() const { return infinityAmmo; }

    // --- shots ---

    // When the last shot was due; 0 before the first.
    float TimeFired() const { return timeFired; }
    // When the last shot was due, in real time of the program.
    float TimeFired2() const { return timeFired2; }
    // The number of the last shot; counts on with each.
    int32_t ShotId() const { return shotId; }
    // How far along its pattern the recoil is.
    float RecoilProgress() const { return recoil ? recoil->Progress() : 0; }
    // The present spread and recoil. Kept up to date in first person only.
    AccuracyData GetAccuracyData() const override { return accuracyData; }

    // --- aiming ---

    AimingState CurrentAimingMode() const { return aimingState.current; }
    // The player looks through a collimator sight, or is on the way there or back.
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
    void OnAnimatorStateSet() override;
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

    // Whether a shot can be fired now. Also ends a reload round by round.
    bool CanFire();
    // Fires one shot. The last one of a burst makes no sound of its own.
    void Fire(bool playSound);
    // Shotgun spread: the ways of all pellets of a shell, within so many degrees around the direction.
    std::vector<BulletRayMessage> BuildPelletRays(Vector3 direction, float scale) const;
    // Hit detection: casts the bullets, shows what they meet, and tells everybody whom they hit.
    std::vector<ShotMessage> CastBullets(Vector3 direction, const std::vector<BulletRayMessage>& rays);
    // Shows the muzzle flash, and the case that flies out.
    void ShowFiring();
    void PlayShotSound();
    // Shows the marks of a shot now, and its tracer at the end of the step.
    void ShowShot(Vector3 start, Vector3 end, const std::vector<SurfaceHitMessage>& hits);
    void EmitTracers();
    // Where the muzzle is seen; the given point when nobody sees it.
    Vector3 GetTracerStart(Vector3 point) const;

    // --- gun_accuracy.cpp ---

    void UpdateAccuracy();
    // The deviation of a shot by recoil and by chance: x up, y to the right.
    Vector2 GetShotDeviation(const RecoilState& state, float dispersion) const;
    // Kicks the view in first person, then lets the tracers fly.
    void UpdateCameraRecoil();

    // --- gun_aiming.cpp ---

    // Shows how far the gun is raised. On other clients the states come from snapshots, and only their look
    // is applied.
    void UpdateAiming(bool allowTransitions);
    void UpdateCollimator(bool allowTransitions);
    void UpdateScope(bool allowTransitions);
    void ResetSight();
    void HideSightParts(float progress);
    void ShowSightParts(float progress);
    void ShowPart(WeaponPartId id, bool visible);
    // Shows or hides the scope's picture in place of arms and weapon.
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
    // In a reload round by round: which round is being put in, counted from 1, and whether it is still to go
    // in.
    int insertedRounds = 0;
    bool roundInsertPending = false;

    // Seconds from one shot to the next.
    float shotInterval = 0;
    float timeFired = 0;
    float timeFired2 = 0;
    int32_t shotId = -1;
    // Whether a burst is under way.
    bool isShooting = false;

    // How stance and aiming change recoil and spread, smoothed.
    float recoilMultiplier = 1;
    float accuracyMultiplier = 1;
    // What moving adds to the spread.
    float additiveDispersion = 1;
    AccuracyData accuracyData;

    struct Tracer {
        Vector3 start;
        Vector3 end;
    };
    // Tracers that start from where the muzzle is once the view has been kicked.
    std::vector<Tracer> pendingTracers;

    // Shots that were fired here, for the next snapshot.
    std::vector<std::shared_ptr<const ShotsEventMessage>> pendingShots;
    // Shots that were fired elsewhere: the last ones, played or not.
    std::vector<std::shared_ptr<const ShotsEventMessage>> receivedShots;
    float lastPlayedShotTime = -1;
    std::shared_ptr<GunSnapshot> snapshot;
};

}  // namespace game
