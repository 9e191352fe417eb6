#pragma once

#include "backend/services/marketplace/orvex_marketplace_request.h"
#include "items/item_refs.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// Shows one item in 3D: a skin on its weapon, a sticker or a badge. It stands in a scene of its own,
// "Inspect", and the menu is hidden while it is open.
//
//     InspectController::Instance()->Open(item);
//
// Open throws ArgumentNullException for a missing argument, KeyNotFoundException for what the client doesn't
// know, and Exception for what there is no model of; the screen stays closed then. On an open screen it shows
// the new item only after the screen has been closed.
class InspectController : public TabController<InspectController> {
public:
    using TabController::Open;
    // A kind of item, without stickers, and with a counter that runs for show.
    void Open(const ItemDefinitionRef& definition);
    // One that the player owns.
    void Open(const InventoryItemRef& item);
    // One that somebody sells.
    void Open(const OrvexMarketplaceRequest& request);
    // A skin of the player's, to put one of their stickers on it.
    void Open(const InventoryItemRef& item, const InventoryItemRef& stickerItem);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}
};

}  // namespace game
