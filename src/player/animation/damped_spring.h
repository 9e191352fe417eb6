#pragma once

#include <cmath>

namespace game {

// A value that is drawn to its goal without swinging past it, however long the frames are. A push moves it
// away for a moment.
template <class T>
struct DampedSpring {
    T value{};
    // A second.
    T speed{};

    // Most of the way takes 4 / rate seconds.
    void Pull(const T& goal, float rate, float seconds) {
        const T away = value - goal;
        const T step = (speed + away * rate) * seconds;
        const float left = std::exp(-rate * seconds);
        value = goal + (away + step) * left;
        speed = (speed - step * rate) * left;
    }
    // From rest it gets as far as this.
    void Push(const T& distance, float rate) { speed += distance * (rate * 2.71828f); }
};

}  // namespace game
