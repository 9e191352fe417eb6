#pragma once

#include <cstdint>
#include <memory>
#include <variant>
#include <vector>

#include "backend/services/inventory/orvex_inventory_item.h"

namespace game {

class OrvexInventoryService;

// A signed change of an amount.
struct CurrencyAmountOperation {
    int32_t CurrencyId;
    float Amount;
};
struct InventoryItemAddOperation {
    std::shared_ptr<OrvexInventoryItem> Item;
};
struct InventoryItemRemoveOperation {
    int32_t InventoryItemId;
};
struct InventoryItemConsumeOperation {
    int32_t InventoryItemId;
    int32_t Quantity;
};
using Operation = std::variant<CurrencyAmountOperation, InventoryItemAddOperation,
                               InventoryItemRemoveOperation, InventoryItemConsumeOperation>;

// The changes that follow from one answer of the back end. They reach the player's inventory together, with
// one event for each kind. One thread fills and applies it.
//
//     InventoryOps ops = inventory->CreateInventoryOps();
//     ops.Add(item);
//     ops.RemoveAmount(currencyId, price);
//     ops.Apply();
class InventoryOps {
public:
    explicit InventoryOps(OrvexInventoryService& service) : service(service) {}

    // ArgumentNullException "inventoryItem" when there is none.
    void Add(const std::shared_ptr<OrvexInventoryItem>& inventoryItem);
    // Puts an item in place of the one with the same id.
    void Set(const std::shared_ptr<OrvexInventoryItem>& inventoryItem);
    // Removes an item. One that isn't there is no error.
    void Remove(int32_t inventoryItemId) {
        operations.push_back(InventoryItemRemoveOperation{inventoryItemId});
    }
    // Takes so many of an item, which goes with the last one.
    void Consume(int32_t inventoryItemId, int32_t count) {
        operations.push_back(InventoryItemConsumeOperation{inventoryItemId, count});
    }
    void AddAmount(int32_t currencyId, float amount) {
        operations.push_back(CurrencyAmountOperation{currencyId, amount});
    }
    void RemoveAmount(int32_t currencyId, float amount) { AddAmount(currencyId, 0 - amount); }

    // DuplicateKeyException when an added item is there already: what came before it has happened, without an
    // event.
    void Apply();

private:
    OrvexInventoryService& service;
    std::vector<Operation> operations;
};

}  // namespace game
