#pragma once

#include <cmath>

#include "backend/services/marketplace/orvex_marketplace_service.h"

namespace game {

// Rounds a price to the hundredth, halves to the even one, as the back end counts.
inline float ToHundredths(float price) {
    return float(std::nearbyint(double(price) * 100) / 100);
}

// The lowest price that the marketplace takes: a hundredth more than it keeps at least.
inline float LowestPrice() {
    return ToHundredths(OrvexMarketplaceService::Instance()->Settings()->MinCommission + 0.01f);
}

}  // namespace game
