#pragma once

#include "inventory/currency_type.h"
#include "inventory/inventory_item_id.h"
#include "items/actions/inventory_action_popup_menu.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// An offer of the shop. Clicks sound, with or without a handler.
class ShopItemView : public View, public PointerClickHandler {
public:
    Action<const PointerEvent&> ClickHandler;

    // Shows a price in whole numbers: 149.9 is shown as 149.
    void SetPrice(float value);
    void SetName(const std::string& value) { _nameText->SetText(value); }

    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _priceText;
    Ref<Text> _nameText;
};

// The shop's cases for gold, their boxes for coins, and a pack of stickers. A tap offers what can be done.
class ShopTabController : public TabController<ShopTabController> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}

private:
    struct Offer {
        InventoryItemId item;
        Ref<ShopItemView> ShopTabController::* view;
        CurrencyType currency;
    };
    static const Offer Offers[];

    // Binds a view to an offer. One that the back end doesn't have, or not for this currency, isn't shown.
    void Bind(InventoryItemId itemId, const Ref<ShopItemView>& view, CurrencyType currency);

    Ref<InventoryActionPopupMenu> _popupMenu;
    Ref<ShopItemView> _originCaseView;
    Ref<ShopItemView> _originBoxView;
    Ref<ShopItemView> _furiousCaseView;
    Ref<ShopItemView> _furiousBoxView;
    Ref<ShopItemView> _rivalCaseView;
    Ref<ShopItemView> _rivalBoxView;
    Ref<ShopItemView> _fableCaseView;
    Ref<ShopItemView> _fableBoxView;
    Ref<ShopItemView> _scorpionCaseView;
    Ref<ShopItemView> _scorpionBoxView;
    Ref<ShopItemView> _rainbowSickerPackView;
};

}  // namespace game
