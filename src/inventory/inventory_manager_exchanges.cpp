// Exchanges and money of the inventory manager.
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/log/tagged_logger.h"
#include "engine/text/letter_case.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"

namespace game {

InventoryManager::Exchange InventoryManager::Open(const char* recipe, const OrvexInventoryItem& item) {
    if (!item.Definition) throw ArgumentException("Item " + std::to_string(item.Id) + " has no definition");
    return BackEnd().ExchangeInventoryItems(recipe + std::to_string(item.Definition->Id), {}, {item.Id});
}

static std::string GetCraftRecipeCode(const OrvexInventoryItemDefinition& definition) {
    const std::string kind = ToText(InventoryExtension::GetSkinValue(definition)) + "_" +
                             ToText(InventoryExtension::GetCollection(definition));
    return "CRAFT_" + ToUpperInvariant(kind) +
           (InventoryExtension::IsStatTrack(definition) ? "_STATTRACK" : "");
}

InventoryManager::Exchange InventoryManager::OpenCaseAsync(const OrvexInventoryItem& item) {
    return Open("RECIPE_V2_", item);
}

InventoryManager::Exchange InventoryManager::OpenGiftAsync(const OrvexInventoryItem& gift) {
    return Open("RECIPE_OPEN_GIFT_", gift);
}

InventoryManager::Exchange InventoryManager::BuyPackAsync(CollectionId collection, float price) {
    return BackEnd().ExchangeInventoryItems("RECIPE_PACK_" + ToLowerInvariant(ToText(collection)),
                                            {int32_t(CurrencyType::Gold), price}, {});
}

InventoryManager::Exchange InventoryManager::Craft(const OrvexInventoryItems& items) {
    if (items.size() != CraftItemsCount) {
        throw ArgumentException(
            FormatText("Invalid items count, expected {0} actual {1}", CraftItemsCount, items.size()));
    }
    std::vector<int32_t> ids;
    for (const auto& item : items) {
        if (!item || !item->Definition) throw ArgumentNullException("items");
        ids.push_back(item->Id);
    }
    const std::string recipe = GetCraftRecipeCode(*items[0]->Definition);
    LoggerOf<InventoryManager>().Info(recipe);
    return BackEnd().ExchangeInventoryItems(recipe, {}, ids);
}

InventoryManager::Exchange InventoryManager::DropOnBonus() {
    return ExecuteReceipt("RECIPE_DROP_ON_BONUS");
}
InventoryManager::Exchange InventoryManager::DropInGame() {
    return ExecuteReceipt("RECIPE_DROP_IN_GAME");
}
InventoryManager::Exchange InventoryManager::DropInGamePro() {
    return ExecuteReceipt("RECIPE_DROP_IN_GAME_PRO");
}
InventoryManager::Exchange InventoryManager::DropOnGoodGame(int place) {
    return ExecuteReceipt("RECIPE_GOOD_GAME_" + std::to_string(place));
}
InventoryManager::Exchange InventoryManager::DropOnLevelUp() {
    return ExecuteReceipt("RECIPE_DROP_ON_LVL");
}

Task<> InventoryManager::GetNewYear2018Gift() {
    co_await ExecuteReceipt("RECIPE_GET_GIFT_2018");
}

InventoryManager::Exchange InventoryManager::ExchangeGold() {
    return BackEnd().ExchangeInventoryItems("EXCHANGE_GOLD",
                                            {int32_t(CurrencyType::Gold), GoldExchangeAmount}, {});
}

InventoryManager::Exchange InventoryManager::ExecuteReceipt(const std::string& recipeCode) {
    return BackEnd().ExchangeInventoryItems(recipeCode, {}, {});
}

Task<> InventoryManager::GiveAdReward() {
    return BackEnd().GiveAdReward("PRIZE");
}

Task<OrvexInventoryItems> InventoryManager::BuyInventoryItem(const BackEndDefinition& definition,
                                                             int quantity) {
    return BackEnd().BuyInventoryItems(definition.Id, quantity, int32_t(GetBuyCurrencyId(definition)), true);
}

float InventoryManager::GetCurrencyAmount(CurrencyType currency) const {
    RequireInitialized();
    return BackEnd().GetCurrencyAmount(int32_t(currency));
}

bool InventoryManager::IsInventoryBlocked() const {
    return OrvexPlayerApi::IsInitialized() && GetGoldAmount() < 0;
}

bool InventoryManager::CanBuyForCoins(const BackEndDefinition& definition) const {
    return definition.BuyPrice.count(int32_t(CurrencyType::Coins)) > 0;
}

bool InventoryManager::CanBuyForGold(const BackEndDefinition& definition) const {
    return definition.BuyPrice.count(int32_t(CurrencyType::Gold)) > 0;
}

CurrencyType InventoryManager::GetBuyCurrencyId(const BackEndDefinition& definition) const {
    if (CanBuyForCoins(definition)) return CurrencyType::Coins;
    if (CanBuyForGold(definition)) return CurrencyType::Gold;
    throw Exception(FormatText("Item {0} is not for sale", definition.Id));
}

float InventoryManager::GetBuyPrice(const BackEndDefinition& definition, CurrencyType currency,
                                    int quantity) const {
    const auto price = definition.BuyPrice.find(int32_t(currency));
    if (price == definition.BuyPrice.end()) {
        throw KeyNotFoundException(
            FormatText("Item {0} has no price in currency {1}", definition.Id, int32_t(currency)));
    }
    return price->second * float(quantity);
}

bool InventoryManager::IsEnoughFunds(const BackEndDefinition& definition, int quantity) const {
    const CurrencyType currency = GetBuyCurrencyId(definition);
    return GetCurrencyAmount(currency) >= GetBuyPrice(definition, currency, quantity);
}

}  // namespace game
