/*
 * Collects changes of the inventory in the order of the calls and hands them to the service in one
 * go. Nothing changes there before Apply.
 */
#include "backend/services/inventory/inventory_ops.h"

#include "backend/services/inventory/orvex_inventory_service.h"
#include "engine/base/error.h"

namespace game {

void InventoryOps::Add(const std::shared_ptr<OrvexInventoryItem>& inventoryItem) {
    if (!inventoryItem) throw ArgumentNullException("inventoryItem");
    operations.push_back(InventoryItemAddOperation{inventoryItem});
}

void InventoryOps::Set(const std::shared_ptr<OrvexInventoryItem>& inventoryItem) {
    if (!inventoryItem) throw ArgumentNullException("inventoryItem");
    // Has to come first: adding an id that is still there throws, while removing an absent one
    // does nothing.
    Remove(inventoryItem->Id);
    Add(inventoryItem);
}

void InventoryOps::Apply() {
    service.ApplyOperations(operations);
    // Emptied only after success, so that the next Apply doesn't repeat these changes.
    operations.clear();
}

}  // namespace game
