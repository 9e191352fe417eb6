#pragma once

#include "weapons/bullet_trace_type.h"
#include "weapons/damage_values.h"
#include "weapons/gun_sight_view_parameters.h"
#include "weapons/muzzle_flash_type.h"
#include "weapons/recoil_parameters.h"
#include "weapons/weapon_parameters.h"

namespace game {

enum class AmmunitionType : uint8_t { Cartridge, ShotgunShell };
ENUM_NAMES(AmmunitionType, {"Cartridge", AmmunitionType::Cartridge},
           {"ShotgunShell", AmmunitionType::ShotgunShell});

// The kind of sight: whether and how a gun aims.
enum class SightType : int32_t { Default, CollimatorSight, SniperScope };
ENUM_NAMES(SightType, {"Default", SightType::Default}, {"CollimatorSight", SightType::CollimatorSight},
           {"SniperScope", SightType::SniperScope});

// How a gun is reloaded: all at once, or one cartridge after the other.
enum class ReloadType : uint8_t { Magazine, SingleRound };
ENUM_NAMES(ReloadType, {"Magazine", ReloadType::Magazine}, {"SingleRound", ReloadType::SingleRound});

// Cartridges in a full magazine, and how many there are beside it.
class AmmunitionValues {
public:
    int16_t MagazineCapacity() const { return _magazineCapacity; }
    int16_t Capacity() const { return _capacity; }
    // The same for equal counts.
    int GetHashCode() const {
        const auto twice = [](int16_t value) { return uint32_t(uint16_t(value)) * 0x10001u; };
        return int(twice(_magazineCapacity) * 397u ^ twice(_capacity));
    }

    void VisitFields(FieldVisitor& visit);

private:
    int16_t _magazineCapacity = 0;
    int16_t _capacity = 0;
};

// A ring of a shotgun's spread: its pellets, one in each of equal sectors, and its outer radius as a part
// of the whole.
struct ShotDispertion {
    int Sectors = 0;
    float RadiusRatio = 0;

    void VisitFields(FieldVisitor& visit);
};

// The spread of a shotgun: its rings, from the middle outward.
struct ShotgunShellParameters {
    std::vector<ShotDispertion> ShotDispertionCircles;

    int BulletCount() const;

    void VisitFields(FieldVisitor& visit);
};

// The settings of a gun. Spread is in degrees, durations are seconds.
class GunParameters : public WeaponParameters {
public:
    game::SightType SightType() const { return _sightType; }
    game::BulletTraceType BulletTraceType() const { return _bulletTraceType; }
    game::ReloadType ReloadType() const { return _reloadType; }
    game::AmmunitionType AmmunitionType() const { return _ammunitionType; }
    const game::ShotgunShellParameters& ShotgunShellParameters() const { return _shotgunShellParameters; }
    // How fast the view turns while aiming.
    float ScopeAimSensitivityMult() const { return _scopeAimSensitivityMult; }
    const AmmunitionValues& Ammunition() const { return _ammunition; }
    const DamageValues& Damage() const { return _damage; }
    // The fire rate, in shots a minute.
    int FireRate() const { return _fireRate; }
    // Numbers that are only told to players, as the accurate range is.
    int RecoilControl() const { return _recoilControl; }
    const game::RecoilParameters& RecoilParameters() const { return _recoilParameters; }
    // How much spread the player's speed adds, and what a jump makes of it.
    const Curve& AccuracyAdditiveCurve() const { return _accuracyAdditiveCurve; }
    float AccuracyMultOnJump() const { return _accuracyMultOnJump; }
    // More spread for a gun with a sight that isn't used.
    const Curve& AdditiveNoAimDispertionCurve() const { return _additiveNoAimDispertionCurve; }
    // Factors to which recoil and spread change by and by; 1 is for standing without aiming.
    float RecoilMultOnCrouch() const { return _recoilMultOnCrouch; }
    float AccuracyMultOnCrouch() const { return _accuracyMultOnCrouch; }
    float RecoilAimMult() const { return _recoilAimMult; }
    float AccuracyAimMult() const { return _accuracyAimMult; }
    float RecoilAimMultOnCrouch() const { return _recoilAimMultOnCrouch; }
    float AccuracyAimMultOnCrouch() const { return _accuracyAimMultOnCrouch; }
    // The accurate range in metres.
    int AccurateRange() const { return _accurateRange; }
    const game::GunSightViewParameters& GunSightViewParameters() const { return _gunSightViewParameters; }
    // Armour penetration: the percentage that armour doesn't hold back.
    float ArmorPenetration() const { return _armorPenetration; }
    // How much of what stands in the way its bullets penetrate.
    int PenetrationPower() const { return _penetrationPower; }
    // The reload of a whole magazine; its cartridges count from the insert time on.
    float ReloadDuration() const { return _reloadDuration; }
    // The reload of one cartridge after the other: each takes this long, and counts this much after its end
    // (before, if negative). The first begins after the start offset.
    float RoundInsertDuration() const { return _roundInsertDuration; }
    float ReloadStartOffset() const { return _reloadStartOffset; }
    float RoundInsertOffset() const { return _roundInsertOffset; }
    float MagazineInsertTime() const { return _magazineInsertTime; }
    float TakeDuration() const { return _takeDuration; }
    // The least time from the last shot to a reload.
    float PreReloadTime() const { return _preReloadTime; }
    // How hard a hit pushes a ragdoll.
    int Impulse() const { return _impulse; }
    game::MuzzleFlashType MuzzleFlashType() const { return _muzzleFlashType; }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::SightType _sightType{};
    game::BulletTraceType _bulletTraceType{};
    game::ReloadType _reloadType{};
    game::AmmunitionType _ammunitionType{};
    game::ShotgunShellParameters _shotgunShellParameters;
    float _scopeAimSensitivityMult = 0;
    AmmunitionValues _ammunition;
    DamageValues _damage;
    int _fireRate = 0;
    int _recoilControl = 0;
    game::RecoilParameters _recoilParameters;
    Curve _accuracyAdditiveCurve;
    float _accuracyMultOnJump = 3;
    Curve _additiveNoAimDispertionCurve;
    float _recoilMultOnCrouch = 0;
    float _accuracyMultOnCrouch = 0;
    float _recoilAimMult = 0;
    float _accuracyAimMult = 0;
    float _recoilAimMultOnCrouch = 0;
    float _accuracyAimMultOnCrouch = 0;
    int _accurateRange = 0;
    game::GunSightViewParameters _gunSightViewParameters;
    float _armorPenetration = 0;
    int _penetrationPower = 0;
    float _reloadDuration = 0;
    float _roundInsertDuration = 0;
    float _reloadStartOffset = 0;
    float _roundInsertOffset = 0;
    float _magazineInsertTime = 0;
    float _takeDuration = 0;
    float _preReloadTime = 0;
    int _impulse = 0;
    game::MuzzleFlashType _muzzleFlashType = MuzzleFlashType::PistolType1;
};

}  // namespace game
