#pragma once

#include <string>

namespace game {

// How long the game takes to start. With --timings each step is printed once, with the seconds since the
// process began.
struct StartTimings {
    static void Reached(const std::string& step);
};

}  // namespace game
