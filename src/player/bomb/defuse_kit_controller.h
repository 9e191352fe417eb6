#pragma once

#include "player/weapons/input_locker.h"
#include "player/weapons/progress_source.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_snapshot.h"

namespace game {

class DefuseKitParameters;

enum class DefuseKitState : uint8_t { None, Defusing };

struct DefuseKitSnapshot : WeaponSnapshot {
    void Serialize(RecordStream& stream) override {
        stream.As<int32_t>(state);
        stream(progress);
    }

    DefuseKitState state = DefuseKitState::None;
    float progress = 0;
};

// The defuse kit: a player defuses the bomb as long as the action button is held near it. Whether that works,
// and when it is done, the BombManager decides.
class DefuseKitController : public KitController, public IProgressSource, public IInputLocker {
public:
    game::WeaponType WeaponType() const override { return game::WeaponType::DefuseKit; }
    DefuseKitState State() const { return state; }

    void PreInitialize(const WeaponAssets& assets) override;
    void Initialize(int ownerId, InventoryItemId skinId) override;
    void ExecuteCommands(const WeaponInputFlags& flags, float deltaTime, float localTime) override;
    std::shared_ptr<WeaponSnapshot> GetSnapshot() override;
    void SetSnapshot(const std::shared_ptr<WeaponSnapshot>& snapshot) override;
    bool CanPerformAction() const override;

    bool HasProgress() const override { return state == DefuseKitState::Defusing; }
    // How much is still to do, from 1 to 0.
    float GetProgress() const override { return 1 - progress; }
    float GetProgressTime() const override;
    std::string GetProgressDisplayName() const override;

    // Who defuses does nothing else.
    bool IsMovementLocked() const override { return HasProgress(); }
    bool IsFiringLocked() const override { return HasProgress(); }
    bool IsDropLocked() const override { return HasProgress(); }

private:
    // A change to Defusing is heard.
    void SetState(DefuseKitState value);

    Ref<DefuseKitParameters> kitParameters;
    DefuseKitState state = DefuseKitState::None;
    float progress = 0;
};

}  // namespace game
