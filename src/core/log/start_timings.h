#pragma once

#include <string>

namespace game {

// How long the player waits. With --timings each step is printed once, with the seconds since the process
// began, or since the last press that has much to do.
struct StartTimings {
    static void Restart();
    static void Reached(const std::string& step);
};

}  // namespace game
