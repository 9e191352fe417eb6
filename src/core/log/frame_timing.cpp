#include "core/log/frame_timing.h"

#include <time.h>

#include <cstdio>

#include "engine/base/options.h"
#include "engine/objects/loop.h"

namespace game {

// Of this thread's work, in milliseconds: others of the computer don't count.
static double Busy() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1000 + double(now.tv_nsec) * 1e-6;
}

FrameTiming::FrameTiming() : begin(Busy()) {}

FrameTiming::~FrameTiming() {
    const double length = Busy() - begin;
    if (length <= 16 || !Options::IsSet("timings")) return;
    std::printf("frame at %-7.2f%.0f ms\n", double(Time::UnscaledNow()), length);
    std::fflush(stdout);
}

}  // namespace game
