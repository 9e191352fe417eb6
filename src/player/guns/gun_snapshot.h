#pragma once

#include <memory>
#include <vector>

#include "player/guns/gun_state.h"
#include "player/guns/shot_message.h"
#include "player/weapons/weapon_snapshot.h"

namespace game {

// What the other clients see of a gun in hand.
struct GunSnapshot : WeaponSnapshot {
    // Each pull of the trigger since the last snapshot, in order. Blended snapshots share them: whoever plays
    // them tells by their addresses which are new.
    std::vector<std::shared_ptr<const ShotsEventMessage>> shotsEvents;
    int16_t magazineCapacity = 0;
    int16_t capacity = 0;
    // The gun's states with the times at which they began, in seconds of the player's clock.
    GunState gunState = GunState::Reloading;
    float gunStateTime = 0;
    AimingState aimingState = AimingState::Aiming;
    float aimingStateTime = 0;

    // ArgumentException for numbers that aren't finite and states that don't exist: snapshots come from other
    // players.
    void Serialize(RecordStream& stream) override;
};

// Blends two snapshots of a gun. Counts and shots are the newer snapshot's; a new state shows once its time
// has come.
class GunSnapshotInterpolator : public WeaponSnapshotInterpolator {
public:
    std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>& from,
                                                const std::shared_ptr<WeaponSnapshot>& to, float t) override;

private:
    const std::shared_ptr<GunSnapshot> result = std::make_shared<GunSnapshot>();
};

}  // namespace game
