#pragma once

#include "room/room_player.h"

namespace game {

// Hears on this client what becomes of the bomb: the mode has one.
class IBombListener {
public:
    virtual ~IBombListener() = default;
    // The carrier on this client wants to plant it: outside of all sites; in one.
    virtual void OnBombPlantError() = 0;
    virtual void OnBombPlanting() = 0;
    // By whom, and in how many seconds it goes off.
    virtual void OnBombPlanted(const RoomPlayer& planter, float detonationDuration) = 0;
    virtual void OnBombBeepSignal() = 0;
    virtual void OnDetonated(const RoomPlayer& planter) = 0;
    // The player of this client has begun.
    virtual void OnDefusingBomb() = 0;
    // With so many seconds to spare.
    virtual void OnDefused(const RoomPlayer& sapper, float timeLeft) = 0;
};

}  // namespace game
