#pragma once

#include "room/room_player.h"

namespace game {

// Hears on this client what becomes of the bomb (planted, defused, detonated). The mode has one.
class IBombListener {
public:
    virtual ~IBombListener() = default;
    // The carrier on this client wants to plant the bomb: outside of all sites (an error), or in one.
    virtual void OnBombPlantError() = 0;
    virtual void OnBombPlanting() = 0;
    // Somebody has planted the bomb; it goes off in so many seconds.
    virtual void OnBombPlanted(const RoomPlayer& planter, float detonationDuration) = 0;
    virtual void OnBombBeepSignal() = 0;
    virtual void OnDetonated(const RoomPlayer& planter) = 0;
    // The player of this client has begun to defuse.
    virtual void OnDefusingBomb() = 0;
    // Somebody has defused the bomb, with so many seconds to spare.
    virtual void OnDefused(const RoomPlayer& sapper, float timeLeft) = 0;
};

}  // namespace game
