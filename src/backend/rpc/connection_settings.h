#pragma once

#include <cstdint>

namespace game {

// All times in milliseconds.
struct ConnectionSettings {
    // A ping goes out every so often, and when no byte at all came since the last one the link counts as
    // dead.
    int Timeout = 10000;
    // For one attempt to connect, name lookup included.
    int ConnectionTimeout = 10000;
    // For the answer to one call.
    int RequestTimeout = 10000;
    // The body of a ping.
    uint8_t PongSignal = 1;
};

}  // namespace game
