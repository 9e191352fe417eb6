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
    // Like Pull(), but it comes past its goal by a tenth before it rests there, as things with weight do.
    void Swing(const T& goal, float rate, float seconds) {
        const float fading = 0.6f * rate, turning = 0.8f * rate;
        const T away = value - goal;
        const T beside = (speed + away * fading) * (1 / turning);
        const float left = std::exp(-fading * seconds);
        const float along = std::cos(turning * seconds) * left, across = std::sin(turning * seconds) * left;
        value = goal + away * along + beside * across;
        speed = speed * along - (away * turning + beside * fading) * across;
    }
    // From rest it gets as far as this.
    void Push(const T& distance, float rate) { speed += distance * (rate * 2.71828f); }
};

}  // namespace game
