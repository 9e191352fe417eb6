#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/currency_message.pb.h"
#include "backend/schema/inventory_message.pb.h"

namespace game {

// The signed-in player's items and currencies.
class InventoryRemoteService : public RpcService {
public:
    explicit InventoryRemoteService(RpcClient* client) : RpcService("InventoryRemoteService", client) {}

    RpcMethod<void(schema::inventory::ItemFlags itemFlags)> SetInventoryItemFlags{this,
                                                                                  "setInventoryItemFlags"};
    // The id is the item definition's.
    RpcMethod<std::vector<schema::inventory::InventoryItem>(int32_t inventoryItemId, int32_t quantity,
                                                            int32_t currencyId, bool toManyItems)>
        BuyInventoryItem{this, "buyInventoryItem"};
    RpcMethod<schema::inventory::PlayerInventory()> GetPlayerInventory{this, "getPlayerInventory"};
    RpcMethod<std::vector<schema::inventory::InventoryItemPropertyDefinitions>()>
        GetInventoryItemPropertyDefinitions{this, "getInventoryItemPropertyDefinitions"};
    RpcMethod<schema::inventory::InventoryItem(int32_t inventoryItemId, int32_t quantity, int32_t currencyId)>
        SellInventoryItem{this, "sellInventoryItem"};
    RpcMethod<std::vector<schema::inventory::InventoryItem>(int32_t fromItemId, int32_t toItemId,
                                                            int32_t quantity)>
        TransferInventoryItems{this, "transferInventoryItems"};
    RpcMethod<schema::inventory::InventoryItem(int32_t inventoryItemId, int32_t quantity)>
        ConsumeInventoryItem{this, "consumeInventoryItem"};
    RpcMethod<schema::inventory::ExchangeResult(std::string recipeCode,
                                                std::vector<schema::currency::CurrencyAmount> currencies,
                                                std::vector<int32_t> inventoryItemIds)>
        ExchangeInventoryItems{this, "exchangeInventoryItems"};
    RpcMethod<void(std::vector<schema::inventory::InventoryItemProperties> args)> SetInventoryItemsProperties{
        this, "setInventoryItemsProperties"};
    // Swaps with another player.
    RpcMethod<std::vector<schema::inventory::InventoryItem>(
        std::vector<int32_t> localItemId, std::vector<schema::currency::CurrencyAmount> localCurrencyAmount,
        std::optional<int64_t> remotePlayerId, std::vector<int32_t> remoteItemId,
        std::vector<schema::currency::CurrencyAmount> remoteCurrencyAmount)>
        TradeInventoryItems{this, "tradeInventoryItems"};
    RpcMethod<std::vector<schema::inventory::InventoryItemDefinition>()> GetInventoryItemDefinitions{
        this, "getInventoryItemDefinitions"};
};

}  // namespace game
