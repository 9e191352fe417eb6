#pragma once

#include <memory>

#include "player/replication/snapshot.h"

namespace game {

class AimSnapshot;
class MecanimSnapshot;
class MovementSnapshot;
class WeaponrySnapshot;

// All that others see of a player at one moment.
class PlayerSnapshot : public Snapshot {
public:
    PlayerSnapshot();
    ~PlayerSnapshot() override;

    // Always there. Reading fills them in place and gives them the snapshot's time.
    const std::unique_ptr<MovementSnapshot> movement;
    const std::unique_ptr<MecanimSnapshot> mecanim;
    const std::unique_ptr<AimSnapshot> aim;
    const std::unique_ptr<WeaponrySnapshot> weaponry;

    // FormatException for a time that isn't finite.
    void Serialize(RecordStream& stream) override;
};

}  // namespace game
