#pragma once

#include <time.h>

namespace game {

// Milliseconds that this thread has worked so far. While others have the processor, they don't grow.
inline double WorkedMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

}  // namespace game
