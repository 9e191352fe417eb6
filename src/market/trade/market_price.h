#pragma once

#include <cmath>

#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "engine/widgets/input_field.h"
#include "inventory/price_text.h"

namespace game {

// Rounds a price to the hundredth, halves to the even one, as the back end counts.
inline float ToHundredths(float price) {
    return float(std::nearbyint(double(price) * 100) / 100);
}

// The lowest price that the marketplace takes: a hundredth more than it keeps at least.
inline float LowestPrice() {
    return ToHundredths(OrvexMarketplaceService::Instance()->Settings()->MinCommission + 0.01f);
}

// Shows a price in a field in which the player sets it. Without one it is empty, so that they can type at
// once; the field's placeholder says 0.00 then, as their language writes it.
inline void ShowPrice(InputField& field, float price) {
    field.GetObject().FindDeep("Placeholder")->Find<Text>()->SetText(PriceText::Format(0));
    field.SetText(price > 0 ? PriceText::Format(price) : "");
}

}  // namespace game
