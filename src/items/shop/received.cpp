#include "items/shop/received.h"

#include "backend/services/inventory/orvex_inventory_item.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/text/format_text.h"
#include "inventory/currency_type.h"
#include "inventory/price_text.h"
#include "ui/toast.h"

namespace game {

static constexpr size_t mostNames = 3;

void TellReceived(const OrvexInventoryResult& result) {
    static constexpr Term youGot{"MainMenu/YouGot"}, itemsCount{"MainMenu/SomeItems"},
        coins{"MainMenu/SomeCoins"}, gold{"MainMenu/SomeGold"};
    std::string list;
    const auto add = [&](const std::string& name) { list += (list.empty() ? "" : ", ") + name; };
    if (result.InventoryItems.size() > mostNames) {
        add(FormatText(itemsCount(), result.InventoryItems.size()));
    } else {
        for (const auto& item : result.InventoryItems) {
            if (item->Definition) add(item->Definition->DisplayName);
        }
    }
    for (const auto& [currency, amount] : result.Currencies.Amounts()) {
        if (amount <= 0) continue;
        const Term& name = currency == int32_t(CurrencyType::Gold) ? gold : coins;
        add(FormatText(name(), PriceText::FormatRich(amount)));
    }
    if (!list.empty()) Toast::Tell(FormatText(youGot(), list), Assets::Load<Sprite>("UI/Icons/Gift"));
}

}  // namespace game
