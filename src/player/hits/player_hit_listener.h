#pragma once

#include "player/hits/hit_event_args.h"

namespace game {

// A component of a player's object that follows the hits they take and give. Those that are there when the
// player's object is made are told.
class IPlayerHitListener {
public:
    virtual ~IPlayerHitListener() = default;
    // On every client: a hit on this player counted.
    virtual void OnPlayerHit(const HitEventArgs& hit) = 0;
    // On this player's own client: their attack struck somebody whom they may hurt.
    virtual void OnGivePlayerHit() = 0;
};

}  // namespace game
