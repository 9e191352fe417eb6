#pragma once

#include "player/timed_state.h"
#include "player/weapons/weapon_controller.h"
#include "weapons/grenade_parameters.h"

namespace game {

// A grenade in the hand. Held buttons pull the pin, let go they throw: the fire button far, or near after a
// short press; the second button near. The GrenadeManager makes it fly for everybody.
class GrenadeController : public WeaponController {
public:
    game::WeaponType WeaponType() const override { return game::WeaponType::Grenade; }
    void PreInitialize(const WeaponAssets& assets) override;
    void SetAsPrimary(float localTime) override;
    // Puts the grenade away. One that has just been thrown also leaves its slot.
    void SetAsSecondary() override;
    void OnReturnToPool() override;
    // Others see by the throw that the hand is empty.
    void OnAnimatorStateSet() override;
    void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) override;
    std::shared_ptr<WeaponSnapshot> GetSnapshot() override;

    bool CanBeDropped() const override { return false; }

private:
    enum class GrenadeState { Switching = 2, TryToSwitch, Ready, ReadyToThrow, Thrown, Throwing };

    void AdvanceState();
    void HandleFireButton(bool pressed);
    void HandleSecondButton(bool pressed);
    void HandlePress(bool pressed, bool wasHeld);
    void Throw(ThrowType type);
    void FinishThrow();

    Ref<GrenadeParameters> parameters;
    // The state of the character's animator while they throw this kind.
    int32_t throwStateHash = 0;
    // Another one is taken out after each throw.
    bool unlimited = false;
    TimedState<GrenadeState> state;
    bool fireHeld = false;
    bool secondHeld = false;
    float pressTime = -1;
};

}  // namespace game
