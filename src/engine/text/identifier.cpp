#include "engine/text/identifier.h"

#include <cstdint>
#include <cstdio>
#include <random>

namespace game {

namespace {

std::mt19937_64 SeededRandom() {
    std::random_device device;
    std::seed_seq seed{device(), device(), device(), device(), device(), device()};
    return std::mt19937_64(seed);
}

}  // namespace

std::string MakeIdentifier() {
    // Every remote call has one: to ask the device for its bits takes forty times as long.
    thread_local std::mt19937_64 random = SeededRandom();
    char text[37];
    const uint64_t high = random(), low = random();
    std::snprintf(text, sizeof(text), "%08x-%04x-%04x-%04x-%012llx", unsigned(high >> 32),
                  unsigned(high >> 16 & 0xffff), unsigned(high & 0xffff), unsigned(low >> 48),
                  (unsigned long long)(low & 0xffff'ffff'ffff));
    return text;
}

}  // namespace game
