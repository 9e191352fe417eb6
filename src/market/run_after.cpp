#include "market/run_after.h"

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

}  // namespace game
