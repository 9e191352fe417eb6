#pragma once

#include <cstdint>

namespace game {

// Time-outs of a connection, in milliseconds.
struct ConnectionSettings {
    // A ping goes out every so often, and when no byte at all came since the last one the link counts as
    // dead.
    int Timeout = 10000;
    // How long one attempt to connect may take, name lookup included.
    int ConnectionTimeout = 10000;
    // How long the answer to one call may take.
    int RequestTimeout = 10000;
    // The body of a ping.
    uint8_t PongSignal = 1;
};

}  // namespace game
