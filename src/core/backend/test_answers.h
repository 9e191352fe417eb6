#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "engine/objects/loop.h"

namespace game {

// Plays on until the answer of the back end shows: Loop::StepUntil, which also gives time to the other
// threads, on which calls to the back end run. False when it never did.
inline bool StepUntilAnswered(const std::function<bool()>& shows) {
    const auto showsLater = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return shows();
    };
    return shows() || Loop::StepUntil(showsLater, 10'000);
}

}  // namespace game
