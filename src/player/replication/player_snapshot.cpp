#include "player/replication/player_snapshot.h"

#include <cmath>

#include "engine/base/error.h"
#include "player/aim/aim_snapshot.h"
#include "player/animation/mecanim_snapshot.h"
#include "player/movement/movement_snapshot.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {

PlayerSnapshot::PlayerSnapshot()
    : movement(std::make_unique<MovementSnapshot>()),
      mecanim(std::make_unique<MecanimSnapshot>()),
      aim(std::make_unique<AimSnapshot>()),
      weaponry(std::make_unique<WeaponrySnapshot>()) {}

PlayerSnapshot::~PlayerSnapshot() = default;

void PlayerSnapshot::Serialize(RecordStream& stream) {
    stream(time);
    if (stream.IsReading()) {
        // The playback clock follows it, and would never come back.
        if (!std::isfinite(time)) throw FormatException("A player's time is no number");
        movement->time = mecanim->time = aim->time = weaponry->time = time;
    }
    stream(*movement, *mecanim, *aim, *weaponry);
    if (!stream.IsReading()) return;
    // Bones would never recover from what isn't a number, and only compact snapshots have none of that.
    const TransformTR& weapon = aim->state.weaponOffset;
    for (const Vector3& value : {movement->rotation, movement->velocity, weapon.pos, weapon.rot}) {
        if (!value.IsFinite()) throw FormatException("A player's pose is no number");
    }
}

}  // namespace game
