#pragma once

#include <cstdint>

namespace game {

// How often this thread has taken memory so far. Benchmarks only.
uint64_t AllocationCount();

}  // namespace game
