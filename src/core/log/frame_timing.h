#pragma once

namespace game {

// Lives as long as one frame is worked on. With --timings, a frame that keeps the processor busy for more
// than 16 ms is printed: the player would see it as a jerk.
class FrameTiming {
public:
    FrameTiming();
    ~FrameTiming();

private:
    double begin;
    double busyBefore;
};

}  // namespace game
