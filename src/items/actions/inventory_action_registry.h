#pragma once

#include "items/actions/inventory_action.h"

namespace game {

// All actions, one of each class, made at the first use. One without a caption in the language of that moment
// stays away for good. Main thread only.
class InventoryActionRegistry {
public:
    // The action of a number. InvalidOperationException when there is none.
    static InventoryAction& GetAction(InventoryActionId id);
    static void ExecuteAction(InventoryActionId id, const InventoryItemRef& item) {
        GetAction(id).Execute(item);
    }
    static void ExecuteAction(InventoryActionId id, const ItemDefinitionRef& definition) {
        GetAction(id).Execute(definition);
    }

    // Adds actions of modules above this one, which come behind the others. Called before main:
    //     static const bool added = InventoryActionRegistry::AddLast<FindOnMarketplaceAction>();
    template <class T>
    static bool AddLast() {
        return AddLast([]() -> std::unique_ptr<InventoryAction> { return std::make_unique<T>(); });
    }

private:
    using Maker = std::unique_ptr<InventoryAction> (*)();
    static bool AddLast(Maker maker);
    struct Actions;
    static Actions& All();
};

}  // namespace game
