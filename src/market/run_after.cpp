#include "market/run_after.h"

#include <utility>

#include "backend/rpc/connection_error.h"

namespace game {

Task<> RunAfter(Task<> previous, std::function<Task<>()> start) {
    if (previous) {
        try {
            co_await previous;
        } catch (...) {
            // Whoever has started it knows.
        }
    }
    try {
        const Task<> started = start();
        co_await started;
    } catch (const ConnectionFailedException&) {
    }
}

}  // namespace game
