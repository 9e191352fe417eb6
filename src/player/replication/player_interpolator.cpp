#include "player/replication/player_interpolator.h"

namespace game {

const PlayerSnapshot& PlayerInterpolator::Interpolate(const PlayerSnapshot& from, const PlayerSnapshot& to,
                                                      float t) {
    if (visibility == OcclusionState::Visible) {
        *result.mecanim = mecanimInterpolator.Interpolate(*from.mecanim, *to.mecanim, t);
        *result.aim = aimInterpolator.Interpolate(*from.aim, *to.aim, t);
    }
    *result.weaponry = weaponryInterpolator.Interpolate(*from.weaponry, *to.weaponry, t);
    *result.movement = movementInterpolator.Interpolate(*from.movement, *to.movement, t);
    return result;
}

}  // namespace game
