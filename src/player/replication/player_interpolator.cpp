#include "player/replication/player_interpolator.h"

#include "player/aim/aim_snapshot.h"
#include "player/animation/mecanim_snapshot.h"
#include "player/movement/movement_snapshot.h"
#include "player/weapons/weaponry_interpolator.h"

namespace game {

struct PlayerInterpolator::Parts {
    MecanimInterpolator mecanim;
    AimInterpolator aim;
    MovementInterpolator movement;
    WeaponryInterpolator weaponry;
};

PlayerInterpolator::PlayerInterpolator() : parts(std::make_unique<Parts>()) {}
PlayerInterpolator::~PlayerInterpolator() = default;

const PlayerSnapshot& PlayerInterpolator::Interpolate(const PlayerSnapshot& from, const PlayerSnapshot& to,
                                                      float t) {
    if (visibility == OcclusionState::Visible) {
        *result.mecanim = parts->mecanim.Interpolate(*from.mecanim, *to.mecanim, t);
        *result.aim = parts->aim.Interpolate(*from.aim, *to.aim, t);
    }
    *result.weaponry = parts->weaponry.Interpolate(*from.weaponry, *to.weaponry, t);
    *result.movement = parts->movement.Interpolate(*from.movement, *to.movement, t);
    return result;
}

}  // namespace game
