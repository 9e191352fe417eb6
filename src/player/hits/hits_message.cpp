#include "player/hits/hits_message.h"

#include "engine/base/error.h"

namespace game {

const HitInfoMessage& HitsMessage::FirstHit() const {
    if (hits.empty()) throw ArgumentOutOfRangeException("hits");
    return hits.front();
}

}  // namespace game
