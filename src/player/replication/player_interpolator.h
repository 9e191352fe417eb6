#pragma once

#include "player/aim_snapshot.h"
#include "player/animation/mecanim_snapshot.h"
#include "player/movement/movement_snapshot.h"
#include "player/occlusion/occlusion_state.h"
#include "player/replication/interpolator.h"
#include "player/replication/player_snapshot.h"
#include "player/weapons/weaponry_interpolator.h"

namespace game {

// Blends two states of a player part by part. The result has no time of its own.
class PlayerInterpolator : public Interpolator<PlayerSnapshot> {
public:
    const PlayerSnapshot& Interpolate(const PlayerSnapshot& from, const PlayerSnapshot& to, float t) override;

    // Whether the player can be seen. Pose and aim are blended only while they are Visible; they stay what
    // they were.
    OcclusionState Visibility() const { return visibility; }
    void SetVisibility(OcclusionState value) { visibility = value; }

private:
    MecanimInterpolator mecanimInterpolator;
    AimInterpolator aimInterpolator;
    MovementInterpolator movementInterpolator;
    WeaponryInterpolator weaponryInterpolator;
    PlayerSnapshot result;
    OcclusionState visibility = OcclusionState::None;
};

}  // namespace game
