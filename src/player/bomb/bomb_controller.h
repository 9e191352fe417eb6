#pragma once

#include "player/bomb/bomb_snapshot.h"
#include "player/timed_state.h"
#include "player/weapons/input_locker.h"
#include "player/weapons/weapon_controller.h"

namespace game {

class BombMap;
class BombParameters;

// The bomb (C4) in the hand of its carrier, or on their back. Fire held in a bomb site plants it.
class BombController : public WeaponController, public IInputLocker {
public:
    game::WeaponType WeaponType() const override { return game::WeaponType::Bomb; }
    BombState State() const { return state.current; }

    void PreInitialize(const WeaponAssets& assets) override;
    void Initialize(int ownerId, InventoryItemId skinId) override;
    void SetPlayer(const Ref<PlayerController>& player) override;
    void OnViewModeSet(ViewMode mode) override;
    void SetAsPrimary(float localTime) override;
    void SetAsSecondary() override;
    void SetVisible(bool visible) override;
    void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) override;
    std::shared_ptr<WeaponSnapshot> GetSnapshot() override;
    void SetSnapshot(const std::shared_ptr<WeaponSnapshot>& snapshot) override;

    // Who plants stands still.
    bool IsMovementLocked() const override { return state.current == BombState::Planting; }
    bool IsFiringLocked() const override { return false; }
    bool IsDropLocked() const override { return state.current == BombState::Planting; }

private:
    void TakeInHand();
    // Hangs the bomb on the carrier's back, where others see it.
    void HangOnBack();
    void GoToHand();
    void StartPlanting();
    void Plant();

    Ref<BombParameters> bombParameters;
    Ref<BombMap> bombMap;
    TimedState<BombState> state;
    // How far planting is, 0 to 1.
    float progress = 0;
    // How the model lies in the hand.
    Vector3 gripPosition;
    Quaternion gripRotation;
};

}  // namespace game
