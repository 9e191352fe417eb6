#include "engine/base/allocations_bench.h"

#include <cstddef>

extern "C" void* __libc_malloc(size_t size);
extern "C" void* __libc_calloc(size_t count, size_t size);

namespace {

thread_local uint64_t allocations = 0;

}  // namespace

// In place of the C library's, so that what libraries take is counted as well.
extern "C" void* malloc(size_t size) {
    ++allocations;
    return __libc_malloc(size);
}

extern "C" void* calloc(size_t count, size_t size) {
    ++allocations;
    return __libc_calloc(count, size);
}

namespace game {

uint64_t AllocationCount() {
    return allocations;
}

}  // namespace game
