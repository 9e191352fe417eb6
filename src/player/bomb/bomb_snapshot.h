#pragma once

#include "player/weapons/weapon_snapshot.h"

namespace game {

enum class BombState : uint8_t { None, Planting, Switching, TryToSwitch, Ready };

// The bomb in hand as it travels.
struct BombSnapshot : WeaponSnapshot {
    void Serialize(RecordStream& stream) override { stream(state, progress, Events); }

    BombState state = BombState::None;
    // How far planting is; 1 when it is done.
    float progress = 0;
};

// Of two snapshots of a bomb the newer one counts: nothing is blended.
class BombSnapshotInterpolator : public WeaponSnapshotInterpolator {
public:
    std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>&,
                                                const std::shared_ptr<WeaponSnapshot>& to, float) override {
        return to;
    }
};

}  // namespace game
