#pragma once

#include <memory>

#include "player/snapshot.h"

namespace game {

class AimSnapshot;
class MecanimSnapshot;
class MovementSnapshot;
class WeaponrySnapshot;

// The snapshot that a client sends of its player 15 times a second: all that others see of them at one
// moment.
class PlayerSnapshot : public Snapshot {
public:
    PlayerSnapshot();
    ~PlayerSnapshot() override;

    // The parts are always there. Reading fills them in place and gives them the snapshot's time.
    const std::unique_ptr<MovementSnapshot> movement;
    const std::unique_ptr<MecanimSnapshot> mecanim;
    const std::unique_ptr<AimSnapshot> aim;
    const std::unique_ptr<WeaponrySnapshot> weaponry;

    // FormatException for a time that isn't finite.
    void Serialize(RecordStream& stream) override;
};

}  // namespace game
