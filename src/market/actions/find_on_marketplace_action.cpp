#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "items/actions/inventory_action_registry.h"
#include "market/actions/open_trade.h"

namespace game {

// Shows the trade of an item that the player owns.
class FindOnMarketplaceAction : public InventoryAction {
public:
    InventoryActionId Id() const override { return InventoryActionId::FindOnMarketplace; }
    std::string LocalizedText() const override {
        return LocalizedTexts::Marketplace::FindOnMarketplaceAction();
    }
    void Execute(const InventoryItemRef& item) const override { OpenTrade(item->Definition->Id); }
    bool IsSupported(const OrvexInventoryItem& item) const override {
        return item.Definition->CanBeTraded && !InventoryExtension::IsTemporary(*item.ItemProperties);
    }
};

static const bool added = InventoryActionRegistry::AddLast<FindOnMarketplaceAction>();

}  // namespace game
