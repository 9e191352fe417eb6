#pragma once

#include <cstdint>
#include <ctime>

namespace game {

// Milliseconds since 1970-01-01 00:00 UTC.
inline int64_t UnixMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    return int64_t(now.tv_sec) * 1000 + now.tv_nsec / 1'000'000;
}

}  // namespace game
