#pragma once

#include <cmath>

#include "inventory/price_text.h"

namespace game {

// To the hundredth, halves to the even one, as the back end counts.
inline float ToHundredths(float price) {
    return float(std::nearbyint(double(price) * 100) / 100);
}

// For a field in which the player sets a price. Without one it is empty, so that they can type at once; the
// field's placeholder says 0.00 then.
inline std::string PriceFieldText(float price) {
    return price > 0 ? PriceText::Format(price) : "";
}

}  // namespace game
