#pragma once

#include "player/hits/hit_event_args.h"

namespace game {

// Follows all hits of the match; see HitManager::AddListener.
class IHitListener {
public:
    virtual ~IHitListener() = default;
    virtual void OnHitEvent(const HitEventArgs& hit) = 0;
    virtual void OnSuicideEvent(const RoomPlayer& player) = 0;
};

}  // namespace game
