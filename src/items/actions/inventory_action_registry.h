#pragma once

#include <memory>

#include "items/actions/inventory_action.h"

namespace game {

// All actions, one of each class, made at the first use. One without a caption in the language of that moment
// stays away for good. Main thread only.
class InventoryActionRegistry {
public:
    // The action of a number. InvalidOperationException when there is none.
    static const InventoryAction& GetAction(InventoryActionId id);
    static void ExecuteAction(InventoryActionId id, const InventoryItemRef& item) {
        GetAction(id).Execute(item);
    }
    static void ExecuteAction(InventoryActionId id, const ItemDefinitionRef& definition) {
        GetAction(id).Execute(definition);
    }

    // Adds an action of a module above this one, which comes behind the others. Called before main:
    //     static const bool added = InventoryActionRegistry::AddLast<FindOnMarketplaceAction>();
    template <class T>
    static bool AddLast() {
        return AddLast([]() -> std::unique_ptr<InventoryAction> { return std::make_unique<T>(); });
    }

private:
    static bool AddLast(std::unique_ptr<InventoryAction> (*make)());
};

}  // namespace game
