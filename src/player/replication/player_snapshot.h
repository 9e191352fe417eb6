#pragma once

#include <memory>

#include "player/snapshot.h"

namespace game {

class AimSnapshot;
class MecanimSnapshot;
class MovementSnapshot;
class WeaponrySnapshot;

// What a client sends each tick, 15 times a second, about its own player: movement, aim, animation, weapon.
// Inputs stay on the client. NetworkController::WriteState sends the snapshot.
class PlayerSnapshot : public Snapshot {
public:
    PlayerSnapshot();
    ~PlayerSnapshot() override;

    // The parts are always there. Reading fills them in place and gives them the snapshot's time.
    const std::unique_ptr<MovementSnapshot> movement;
    const std::unique_ptr<MecanimSnapshot> mecanim;
    const std::unique_ptr<AimSnapshot> aim;
    const std::unique_ptr<WeaponrySnapshot> weaponry;

    // FormatException for a time or a pose that isn't finite.
    void Serialize(RecordStream& stream) override;
};

}  // namespace game
