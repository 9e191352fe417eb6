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
    const Task<> started = start();
    co_await started;
}

Task<> LeaveAfter(Task<> previous, std::function<Task<>()> leave) {
    const Task<> leaving = RunAfter(std::move(previous), std::move(leave));
    try {
        co_await leaving;
    } catch (const ConnectionFailedException&) {
        // Nothing is left to leave.
    }
}

}  // namespace game
