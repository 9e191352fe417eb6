#pragma once

#include <memory>

#include "player/weapons/weapon_animation_event.h"

namespace game {

// The state of the weapon in hand as it travels to the other clients: one class for each WeaponType.
struct WeaponSnapshot {
    virtual ~WeaponSnapshot() = default;
    // The fields of its kind, in order, for both directions; Events stand where the kind puts them.
    virtual void Serialize(RecordStream& stream) {}

    // Seconds of the player's clock. Doesn't travel: it is that of the whole player.
    float Time = 0;
    // What the weapon's animation has raised since the last snapshot.
    WeaponAnimationEvents Events;
};

// Finds what lies between two snapshots of one class.
class WeaponSnapshotInterpolator {
public:
    virtual ~WeaponSnapshotInterpolator() = default;
    // From the older (0) to the newer one (1). The result may be one of them, or an object that the next call
    // changes.
    virtual std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>& from,
                                                        const std::shared_ptr<WeaponSnapshot>& to,
                                                        float t) = 0;
};

}  // namespace game
