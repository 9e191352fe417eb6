#pragma once

#include "player/interpolator.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {

// What a player carries is always the newer state's; only what the weapon in hand does is blended, by the
// rules of its kind.
class WeaponryInterpolator : public Interpolator<WeaponrySnapshot> {
public:
    const WeaponrySnapshot& Interpolate(const WeaponrySnapshot& from, const WeaponrySnapshot& to,
                                        float t) override;

private:
    WeaponrySnapshot result;
    // The interpolator for the kind that was in hand last.
    std::shared_ptr<WeaponSnapshotInterpolator> weaponInterpolator;
};

}  // namespace game
