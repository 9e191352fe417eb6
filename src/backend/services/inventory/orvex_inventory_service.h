#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/inventory/inventory_ops.h"
#include "backend/services/inventory/orvex_inventory_item.h"
#include "backend/services/inventory/orvex_item_property_definitions.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class AdsRemoteEventListener;
class AdsRemoteService;
class InventoryRemoteService;
class RpcClient;

class OrvexInventoryException : public OrvexException {
public:
    using OrvexException::OrvexException;
};

struct AdRewardedEventArgs {
    OrvexCurrencyAmounts Currencies;
    OrvexInventoryItems Items;
    OrvexInventoryItems ExchangeItems;
    OrvexCurrencyAmounts ExchangeCurrencies;
};

// The player's items and currencies. The back end decides over them: every operation asks it first and then
// brings the copy here up to date, so that a failed one leaves no trace. The items handed out are the ones of
// that copy.
class OrvexInventoryService : public OrvexService<OrvexInventoryService> {
public:
    explicit OrvexInventoryService(RpcClient& client);
    ~OrvexInventoryService() override;

    OrvexEvent<const AdRewardedEventArgs&> AdRewardedEvent;
    OrvexEvent<> InventoryItemsUpdatedEvent;
    OrvexEvent<> CurrenciesUpdatedEvent;

    // All items, in the order of their ids.
    OrvexInventoryItems GetInventoryItems() const;
    bool IsInventoryItemExists(int32_t id) const;
    std::vector<std::shared_ptr<const OrvexInventoryItemDefinition>> GetInventoryItemDefinitions() const;
    // The player's currencies, always up to date.
    const OrvexCurrencyAmounts& GetCurrencies() const { return currencies; }
    // Lookups by id throw OrvexInventoryException when there is none.
    std::shared_ptr<OrvexInventoryItem> GetInventoryItem(int32_t id) const;
    std::shared_ptr<const OrvexInventoryItemDefinition> GetInventoryItemDefinition(int32_t id) const;
    float GetCurrencyAmount(int32_t id) const;
    // None for a definition without typed properties.
    std::shared_ptr<const OrvexInventoryItemPropertyDefinitions> GetInventoryItemPropertyDefinitions(
        int32_t definitionId) const;

    // Makes a pending change, which the item shows at once. OrvexInventoryException when there is no such
    // item.
    void SetInventoryItemProperty(int32_t itemId, const std::string& propertyName,
                                  OrvexInventoryItemProperty value);
    // Sends all pending changes. They stay pending when that fails, also over the end of the session.
    Task<> UpdateChangedProperties();

    // Uses up so many of an item; returns what is left of it.
    Task<std::shared_ptr<OrvexInventoryItem>> ConsumeInventoryItems(int32_t inventoryItemId,
                                                                    int32_t quantity);
    Task<> TransferInventoryItems(int32_t fromItemId, int32_t toItemId, int32_t quantity);
    Task<OrvexInventoryItems> BuyInventoryItems(int32_t definitionId, int32_t quantity, int32_t currencyId,
                                                bool toManyItems);
    Task<std::shared_ptr<OrvexInventoryItem>> SellInventoryItems(int32_t inventoryItemId, int32_t quantity,
                                                                 int32_t currencyId);
    // Exchanges these currencies and the whole of these items for what the recipe yields.
    Task<std::shared_ptr<const OrvexInventoryResult>> ExchangeInventoryItems(
        const std::string& recipeCode, const OrvexCurrencyAmounts& currencies,
        const std::vector<int32_t>& inventoryItemIds);

    // The new flags by item id. The items show them even when the back end refuses them.
    Task<> SetInventoryItemsFlags(const std::map<int32_t, int32_t>& itemFlags);
    Task<> SetInventoryItemFlags(int32_t itemId, int32_t flags) {
        return SetInventoryItemsFlags({{itemId, flags}});
    }

    // Asks for the reward of a watched ad, which arrives as AdRewardedEvent.
    Task<> GiveAdReward(const std::string& conditions);

    // Collects changes of the inventory, for the other services of the back end.
    InventoryOps CreateInventoryOps() { return InventoryOps(*this); }
    std::shared_ptr<const OrvexInventoryItemDefinitions> Definitions() const;

    void Load() override;
    void PostLoad() override;
    void BindEvents() override;
    void UnbindEvents() override;

private:
    friend class InventoryOps;

    void ApplyOperations(const std::vector<Operation>& operations);
    std::shared_ptr<OrvexInventoryItem> FindItem(int32_t id) const;

    RpcClient& client;
    const std::unique_ptr<InventoryRemoteService> remote;
    const std::unique_ptr<AdsRemoteService> ads;
    const std::shared_ptr<AdsRemoteEventListener> listener;

    // Guards the rest, for moments only.
    mutable Mutex mutex;
    std::map<int32_t, std::shared_ptr<OrvexInventoryItem>> items GUARDED_BY(mutex);
    std::shared_ptr<const OrvexInventoryItemDefinitions> definitions GUARDED_BY(mutex) =
        std::make_shared<OrvexInventoryItemDefinitions>();
    std::map<int32_t, std::shared_ptr<const OrvexInventoryItemPropertyDefinitions>> propertyDefinitions
        GUARDED_BY(mutex);
    OrvexCurrencyAmounts currencies;
    // The player whose items they are.
    std::string playerId GUARDED_BY(mutex);
    std::atomic<bool> isLoading{false};
};

}  // namespace game
