#pragma once

#include <memory>

#include "engine/base/client.h"

namespace game {

// Why the room's server has last corrected where the local player is. For looking at while developing.
struct RollbackAnalytics {
    struct Entry {
        // 1 lost packets, 2 the client's clock, 3 the server's step, 4 an impossible place.
        int Reason;
        int Value;
    };
    // The last correction; none before the first. Each is an object of its own.
    static inline ClientLocal<std::shared_ptr<const Entry>> Last;
};

}  // namespace game
