#pragma once

#include <string>

namespace game {

// Prices as screens show them, with the device's decimal separator.
struct PriceText {
    // A price such as "12.50".
    static std::string Format(float price);
    // A price in gold such as "12.50 G".
    static std::string FormatGold(float price) { return Format(price) + " G"; }
    // A price such as "12.5", the decimals smaller; for texts with tags.
    static std::string FormatRich(float price);
};

}  // namespace game
