#pragma once

#include "match/deathmatch/event_2years_controller.h"

namespace game {

// Events that the mode's signals play.
class FlyingSnipersSoundEvents {
public:
    const std::string& JumpKillSoundEvent() const { return _jumpKillSoundEvent; }
    void VisitFields(FieldVisitor& visit) { visit(FIELD(_jumpKillSoundEvent)); }

private:
    std::string _jumpKillSoundEvent;
};

// A deathmatch with one sniper rifle and the knife, where everybody jumps high and falls slowly. Guns shoot
// straight in the air, and a kill from up there counts more.
class FlyingSnipersController : public Event2YearsController {
public:
    bool IsWeaponBuySupport() const override { return false; }
    bool CanBuyWeapons() const override { return false; }
    void VisitFields(FieldVisitor& visit) override;

protected:
    std::vector<WeaponId> GetWeaponIds() const override;
    void InitMovementModifiers() override;
    void PostInitManagers() override;
    void GivePistol() override {}
    void GivePrimaryWeapon() override;
    void AddKillScore(const HitEventArgs& kill) override;
    void PlayKillSound(const HitEventArgs& kill) override;
    void OnLocalAssist() override;

private:
    // Whether the local player is in the air. False without a player in the level.
    bool IsLocalPlayerJumping() const;

    FlyingSnipersSoundEvents _flyingSnipersSoundEvents;
};

}  // namespace game
