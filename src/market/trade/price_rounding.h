#pragma once

#include <cmath>

namespace game {

// To the hundredth, halves to the even one, as the back end counts.
inline float ToHundredths(float price) {
    return float(std::nearbyint(double(price) * 100) / 100);
}

}  // namespace game
