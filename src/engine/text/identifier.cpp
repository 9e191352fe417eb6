#include "engine/text/identifier.h"

#include <cstdio>
#include <random>

namespace game {

std::string MakeIdentifier() {
    std::random_device random;
    char text[37];
    const unsigned a = random(), b = random(), c = random(), d = random();
    std::snprintf(text, sizeof(text), "%08x-%04x-%04x-%04x-%04x%08x", a, b >> 16, b & 0xFFFF, c >> 16, c & 0xFFFF, d);
    return text;
}

}  // namespace game
