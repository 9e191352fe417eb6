#include "core/log/frame_timing.h"

#include <time.h>

#include <cstdio>

#include "engine/base/options.h"
#include "engine/objects/loop.h"

namespace game {

static double Milliseconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1000 + double(now.tv_nsec) * 1e-6;
}

FrameTiming::FrameTiming()
    : begin(Milliseconds(CLOCK_MONOTONIC)), busyBefore(Milliseconds(CLOCK_THREAD_CPUTIME_ID)) {}

FrameTiming::~FrameTiming() {
    // Others of the computer don't count as this thread's work.
    const double busy = Milliseconds(CLOCK_THREAD_CPUTIME_ID) - busyBefore;
    const double length = Milliseconds(CLOCK_MONOTONIC) - begin;
    if (busy <= 16 || !Options::IsSet("timings")) return;
    std::printf("frame at %-7.2f%.0f ms, %.0f with waits\n", double(Time::UnscaledNow()), busy, length);
    std::fflush(stdout);
}

}  // namespace game
