/*
 * Switches the line on or off by the amount and formats in two steps: sign and number become a
 * coloured piece, which then fills the localized sentence.
 */
#include "items/shop/missing_amount.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"

namespace game {

void ShowMissingAmount(Text& line, std::string_view sign, const Colour& colour, float amount) {
    line.GetObject().SetActive(amount > 0);
    if (amount <= 0) return;
    const std::string marked = FormatText("<color=#{0}>{1} {2}</color>", colour.ToHexRgb(), sign, amount);
    line.SetText(FormatText(LocalizedTexts::Inventory::NotEnoughFunds(), marked));
}

}  // namespace game
