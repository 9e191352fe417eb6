#include "inventory/price_text.h"

#include "engine/text/format_text.h"

namespace game {

std::string PriceText::Format(float price) {
    return ToText(price, "0.00");
}

std::string PriceText::FormatRich(float price) {
    // The decimals are smaller: the tag that ends the large type stands within the number's own format.
    return FormatText(price < 1 ? "<size=33>{0:0.##}</size>" : "<size=28><size=33>{0:0.</size>##}</size>",
                      price);
}

}  // namespace game
