#pragma once

#include <memory>

#include "player/weapons/weapon_animation_event.h"

namespace game {

// The state of the weapon in hand as it travels to the other clients: one class for each WeaponType.
struct WeaponSnapshot {
    virtual ~WeaponSnapshot() = default;
    // Reads or writes the fields of its kind, in order; Events stand where the kind puts them.
    virtual void Serialize(RecordStream& stream) {}

    // Seconds of the player's clock. It doesn't travel: it is that of the whole player.
    float Time = 0;
    // What the weapon's animation has raised since the last snapshot.
    WeaponAnimationEvents Events;
};

// Blends two snapshots of one class of weapons.
class WeaponSnapshotInterpolator {
public:
    virtual ~WeaponSnapshotInterpolator() = default;
    // The state from the older (0) to the newer one (1). The result may be one of them, or an object that the
    // next call changes.
    virtual std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>& from,
                                                        const std::shared_ptr<WeaponSnapshot>& to,
                                                        float t) = 0;
};

}  // namespace game
