#pragma once

#include "player/weapons/weapon_snapshot.h"

namespace game {

// The snapshot of a knife: only the sounds of its animation travel; the strokes come with the player's
// animation.
struct KnifeSnapshot : WeaponSnapshot {
    void Serialize(RecordStream& stream) override { stream(Events); }
};

class KnifeSnapshotInterpolator : public WeaponSnapshotInterpolator {
public:
    std::shared_ptr<WeaponSnapshot> Interpolate(const std::shared_ptr<WeaponSnapshot>&,
                                                const std::shared_ptr<WeaponSnapshot>& to, float) override {
        return to;
    }
};

}  // namespace game
