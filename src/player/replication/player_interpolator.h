#pragma once

#include "player/interpolator.h"
#include "player/occlusion/occlusion_state.h"
#include "player/replication/player_snapshot.h"

namespace game {

// Blends two states of a player part by part. The result has no time of its own.
class PlayerInterpolator : public Interpolator<PlayerSnapshot> {
public:
    PlayerInterpolator();
    ~PlayerInterpolator() override;

    const PlayerSnapshot& Interpolate(const PlayerSnapshot& from, const PlayerSnapshot& to, float t) override;

    // Whether the player can be seen. Pose and aim are blended only while they are Visible; they stay what
    // they were.
    OcclusionState Visibility() const { return visibility; }
    void SetVisibility(OcclusionState value) { visibility = value; }

private:
    struct Parts;
    const std::unique_ptr<Parts> parts;
    PlayerSnapshot result;
    OcclusionState visibility = OcclusionState::None;
};

}  // namespace game
