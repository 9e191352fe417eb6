/*
 * Threads draw the next number from one shared counter until it reaches the count, so a slow item
 * holds up only its own thread; the caller draws too.
 */
#include "engine/base/parallel_for.h"

#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace game {

void ParallelFor(int count, const std::function<void(int)>& work) {
    std::atomic<int> next = 0;
    const auto help = [&] {
        for (int i = next++; i < count; i = next++) work(i);
    };
    std::vector<std::thread> helpers;
    // hardware_concurrency may give 0; the caller then works alone.
    for (unsigned i = std::clamp(std::thread::hardware_concurrency(), 1u, 8u); i > 1; --i)
        helpers.emplace_back(help);
    help();
    for (std::thread& helper : helpers) helper.join();
}

}  // namespace game
