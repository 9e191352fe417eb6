#include "bots/bot_hands.h"

#include <algorithm>
#include <cmath>

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/bot_skill.h"
#include "core/pools/random_pick.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/weaponry_controller.h"
#include "settings/controls_settings_manager.h"
#include "weapons/gun_parameters.h"

namespace game {

namespace {

constexpr int mostPurchases = 3;

// Seconds from taking a grenade until it flies.
constexpr float throwDuration = 2.2f;
// Metres to whom it is thrown, and degrees above the horizon.
constexpr float throwNear = 7, throwFar = 25, throwPitch = 14;

// Right after a bot has noticed an enemy its aim is so many times worse. Half of that is gone after so many
// seconds.
constexpr float firstError = 4, errorHalfLife = 0.5f;
// How fast what is left of a turn shrinks.
constexpr float turnRate = 11;
// Metres above the feet where it aims at who stands.
constexpr float chest = 0.95f, head = 1.6f;
// Seconds for which it looks to where it has heard somebody.
constexpr float alarm = 1.5f, attention = 5;
// Degrees to each side of where it came to a halt by which it looks about.
constexpr float idleRange = 100;
// Metres within which a wall keeps it from looking there, and degrees between two looks past that wall.
constexpr float wallRange = 6, glanceStep = 15;
// Seconds without an enemy after which it fills up a magazine that isn't nearly empty.
constexpr float refillPause = 3;

// Guns that must be pulled for each shot, or better are.
bool IsSingleShot(const GunController& gun) {
    return gun.SlotIndex() == WeaponSlot::Pistol ||
           gun.GunParameters()->SightType() == SightType::SniperScope;
}

bool IsMoving(const PlayerInputs& inputs) {
    return std::hypot(inputs.Horizontal, inputs.Vertical) > 0.1f;
}

float PitchOf(Vector3 way) {
    return std::atan2(way.y, std::hypot(way.x, way.z)) * RadiansToDegrees;
}

// The nearest compass direction in which no wall is close: past the corner from where somebody can come.
float LookPastWalls(const BotSelf& self, float yaw) {
    const auto isOpen = [&](float towards) {
        return self.Sees(self.Eyes() + BotSelf::Towards(towards) * wallRange);
    };
    for (float aside = 0; aside <= 180; aside += glanceStep) {
        if (isOpen(yaw + aside)) return yaw + aside;
        if (isOpen(yaw - aside)) return yaw - aside;
    }
    return yaw;
}

// What the player's settings make of a turn.
float GetSensitivity(const GunController* gun) {
    const ControlsSettings& settings = *ControlsSettingsManager::Instance()->Settings();
    const bool isAiming = gun && gun->GunParameters()->SightType() != SightType::Default &&
                          gun->CurrentAimingMode() == AimingState::Aiming;
    return isAiming ? settings.ScopeSensitivity * gun->GunParameters()->ScopeAimSensitivityMult()
                    : settings.Sensitivity;
}

}  // namespace

void BotHands::Begin(const BotSelf& self) {
    *this = {};
    nextBuy = Time::Now() + Random::Range(0.3f, 1.0f);
    throwTime = -throwDuration;
    front = self.Yaw();
}

void BotHands::Use(const BotSelf& self, const BotSenses& senses, std::optional<Vector3> view,
                   PlayerInputs& inputs) {
    Buy(self);
    const bool wasTriggerHeld = isTriggerHeld;
    isTriggerHeld = false;
    const bool isFree = !inputs.Fire && !inputs.Action && inputs.Slot < 0;
    if (isFree && self.player.WeaponryController()->CurrentWeapon() && !Throw(self, senses, inputs) &&
        Prepare(self, senses, inputs) && senses.IsAware()) {
        const Vector3 enemy = senses.Enemy()->Transform().Position();
        if (const GunController* gun = self.Gun()) {
            Fire(self, senses, *gun, inputs);
            if (wasTriggerHeld && IsSingleShot(*gun)) inputs.Fire = false;
        } else {
            inputs.Fire = Vector3::Distance(enemy, self.Place()) < 2 && std::abs(self.TurnTo(enemy)) < 20;
        }
        isTriggerHeld = inputs.Fire;
    }
    // Nobody walks about with an eye at the scope.
    if (const GunController* gun = self.Gun(); gun && !senses.Enemy() && IsMoving(inputs))
        MoveScope(*gun, AimingState::Aiming, inputs);
    if (Time::Now() - throwTime < throwDuration) {
        Turn(self, throwPitch, BotSelf::YawOf(senses.Trace() - self.Place()), inputs);
    } else if (senses.IsAware()) {
        Aim(self, senses, inputs);
    } else {
        Look(self, senses, view, inputs);
    }
}

// A large gun if they have none, then a thing or two for the rest of the money. Who can't pay one takes
// something small and saves.
void BotHands::Buy(const BotSelf& self) {
    const float now = Time::Now();
    if (now < nextBuy || purchases >= mostPurchases || !self.match.IsWeaponBuySupport() ||
        !self.match.CanBuyWeapons())
        return;
    nextBuy = now + Random::Range(0.4f, 1.0f);
    const bool wantsGun = self.player.WeaponryController()->IsSlotFree(WeaponSlot::LargeGun);
    std::vector<Ref<WeaponParameters>> guns, small;
    for (const Ref<WeaponParameters>& weapon : self.match.GetSalableWeapons()) {
        if (!self.match.CanBuyWeapon(weapon)) continue;
        if (WeaponIdExtensions::GetSlot(weapon->Id()) == WeaponSlot::LargeGun) {
            guns.push_back(weapon);
        } else if (wantsGun || !WeaponIdExtensions::IsGun(weapon->Id())) {
            small.push_back(weapon);
        }
    }
    const bool isRich = wantsGun && !guns.empty();
    purchases += wantsGun && !isRich ? mostPurchases : 1;
    const std::vector<Ref<WeaponParameters>>& offers = isRich ? guns : small;
    if (!offers.empty()) self.match.BuyWeapon(ArrayRandom::GetRandom(offers));
}

// One in each life, at an enemy who is out of sight.
bool BotHands::Throw(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const float now = Time::Now(), since = now - throwTime;
    if (since < throwDuration) {
        if (since < 0.2f) inputs.Slot = throwSlot;
        inputs.Fire = since > 1 && since < 1.4f;
        return true;
    }
    const float distance = BotSelf::FlatDistance(senses.Trace(), self.Place());
    if (hasThrown || senses.Enemy() || senses.TraceAge() > 2 || distance < throwNear || distance > throwFar)
        return false;
    const Ref<WeaponController> grenade = self.player.WeaponryController()->GetPrimaryGrenadeController();
    if (!grenade) return false;
    hasThrown = true;
    throwTime = now;
    throwSlot = grenade->SlotIndex();
    return true;
}

bool BotHands::Prepare(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const GunController* gun = self.Gun();
    const GunController* best = self.LoadedGun(WeaponSlot::LargeGun);
    if (!best) best = self.LoadedGun(WeaponSlot::Pistol);
    const WeaponryController& weaponry = *self.player.WeaponryController();
    const bool isKnifeWanted = !best && (gun || senses.Enemy()) && !weaponry.IsSlotFree(WeaponSlot::Knife);
    if (isKnifeWanted && weaponry.CurrentWeapon()->SlotIndex() != WeaponSlot::Knife) {
        inputs.Slot = WeaponSlot::Knife;
        return false;
    }
    // Nobody changes a gun that shoots while an enemy is there.
    const bool isUsable = gun && gun->MagazineCapacity() > 0 && senses.Enemy();
    if (best && best != gun && !isUsable) {
        inputs.Slot = best->SlotIndex();
        return false;
    }
    if (!gun || gun->Capacity() == 0) return true;
    const bool isQuiet = senses.TraceAge() > refillPause;
    const bool isLow =
        gun->IsCriticalMagazineAmmo() ||
        (isQuiet && 3 * gun->MagazineCapacity() < 2 * gun->GunParameters()->Ammunition().MagazineCapacity());
    inputs.Reload = gun->MagazineCapacity() == 0 || (!senses.Enemy() && isLow);
    return !inputs.Reload;
}

void BotHands::Fire(const BotSelf& self, const BotSenses& senses, const GunController& gun,
                    PlayerInputs& inputs) {
    const float now = Time::Now();
    const Vector3 enemy = senses.Enemy()->Transform().Position();
    const float distance = Vector3::Distance(enemy, self.Place());
    const bool isFar = distance > 15;
    if (distance > self.Reach()) return;
    if (distance > 6 && MoveScope(gun, AimingState::NotAiming, inputs)) return;
    // Not before they look there, more or less.
    if (std::abs(self.TurnTo(enemy)) > std::clamp(60 / std::max(distance, 1.0f), 2.5f, 25.0f)) return;
    if (now >= nextBurst) {
        burstEnd = now + (isFar ? Random::Range(0.15f, 0.35f) : Random::Range(0.4f, 0.9f));
        nextBurst = burstEnd + self.skill.reaction * Random::Range(0.7f, 1.3f);
    }
    inputs.Fire = now < burstEnd;
}

bool BotHands::MoveScope(const GunController& gun, AimingState from, PlayerInputs& inputs) {
    const float now = Time::Now();
    if (gun.GunParameters()->SightType() != SightType::SniperScope || gun.CurrentAimingMode() != from ||
        now <= nextScope)
        return false;
    nextScope = now + 1;
    return inputs.Aim = true;
}

void BotHands::Aim(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const float now = Time::Now();
    if (senses.Enemy() != target) {
        target = senses.Enemy();
        aimHeight = Random::Value() < self.skill.headAim ? head : chest;
    }
    if (now >= nextError) {
        nextError = now + 0.25f;
        const float error =
            self.skill.spread * (1 + (firstError - 1) * std::exp2(-senses.AwareFor() / errorHalfLife));
        errorUp = Random::Range(-error, error) * 0.4f;
        errorRight = Random::Range(-error, error);
    }
    const Vector3 way = BotSelf::PointOf(*target, aimHeight) - self.Eyes();
    Turn(self, PitchOf(way) + errorUp, BotSelf::YawOf(way) + errorRight, inputs);
}

void BotHands::Look(const BotSelf& self, const BotSenses& senses, std::optional<Vector3> view,
                    PlayerInputs& inputs) {
    const bool isMoving = IsMoving(inputs);
    // Who watches something doesn't turn away from it to a wall, whoever may be behind that.
    const Vector3 noise = senses.Trace() - self.Place();
    const bool isAlarmed =
        senses.TraceAge() < (view || isMoving ? alarm : attention) &&
        (!view || self.Sees(self.Eyes() + noise.Normalized() * std::min(noise.Length(), wallRange)));
    if (isAlarmed) view = senses.Trace();
    float pitch = 0, aside = glance * idleRange;
    if (view && BotSelf::FlatDistance(*view, self.Place()) > 1) {
        const Vector3 way = *view + Vector3{0, 1.4f, 0} - self.Eyes();
        pitch = PitchOf(way);
        front = BotSelf::YawOf(way);
        // At times far aside, but what it watches stays in the corner of its eye.
        aside = glance * std::abs(glance) * self.skill.fieldOfView;
    } else if (isMoving) {
        front = self.Yaw() + BotSelf::YawOf({inputs.Horizontal, 0, inputs.Vertical});
    }
    const float now = Time::Now();
    if (now >= nextGlance) {
        nextGlance = now + Random::Range(0.8f, 3.0f);
        glance = Random::Range(-1.0f, 1.0f);
    }
    Turn(self, pitch, LookPastWalls(self, isMoving ? front : front + aside), inputs);
}

void BotHands::Turn(const BotSelf& self, float pitch, float yaw, PlayerInputs& inputs) {
    const float delta = Time::Delta();
    const float share = 1 - std::exp(-delta * turnRate), most = self.skill.turning * delta;
    inputs.AimDelta = {std::clamp((pitch - self.Pitch()) * share, -most, most),
                       std::clamp(DeltaAngle(self.Yaw(), yaw) * share, -most, most)};
    if (const float sensitivity = GetSensitivity(self.Gun()); sensitivity > 0)
        inputs.AimDelta = inputs.AimDelta / sensitivity;
}

}  // namespace game
