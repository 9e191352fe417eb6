/*
 * Draws numbers from a Mersenne Twister that starts from the system's random device until Seed
 * replaces its state.
 */
#include "engine/maths/random.h"

#include <random>

#include "engine/base/client.h"

namespace game {

namespace {

struct Generator {
    std::mt19937 engine{std::random_device()()};
};
constinit ClientLocal<Generator> generator;

}  // namespace

float Random::Range(float low, float high) {
    // 24 bits: as many as a float can tell apart.
    const float part = float(generator->engine() >> 8) / float((1 << 24) - 1);
    return low + (high - low) * part;
}

int Random::Range(int low, int high) {
    if (high <= low) return low;
    // The distribution includes both ends, hence high - 1: Range(0, 6) gives 0 to 5. An empty
    // range has returned above without using up a number.
    return std::uniform_int_distribution<int>(low, high - 1)(generator->engine);
}

void Random::Seed(unsigned seed) {
    generator->engine.seed(seed);
}

}  // namespace game
