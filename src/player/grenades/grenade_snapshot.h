#pragma once

#include "player/weapons/weapon_snapshot.h"

namespace game {

// Nothing of a held grenade travels: the GrenadeManager tells of the throw.
struct GrenadeSnapshot : WeaponSnapshot {};

class GrenadeSnapshotInterpolator : public WeaponSnapshotInterpolator {
public:
    std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>&,
                                                const std::shared_ptr<WeaponSnapshot>& to, float) override {
        return to;
    }
};

}  // namespace game
