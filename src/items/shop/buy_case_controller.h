#pragma once

#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "inventory/currency_type.h"
#include "items/cells/inventory_item_view.h"
#include "ui/close_button.h"
#include "ui/fields/value_sliders.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The player says how many they want of a case, a box or a pack of stickers, and sees what that costs.
class BuyCaseController : public TabController<BuyCaseController> {
public:
    using TabController::Open;
    // Opens the screen. It stays closed for none (ArgumentNullException) and for what isn't sold for coins or
    // gold.
    void Open(const ItemDefinitionRef& definition);

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void OnCountChanged(int) { RefreshCost(); }
    void RefreshCost();
    void OnButtonClick() { Buy(); }
    Task<> Buy();

    Ref<InventoryItemView> _itemView;
    Ref<IntSlider> _countSlider;
    Ref<Button> _button;
    Ref<Text> _buttonText;
    Ref<Sprite> _caseButtonSprite;
    Ref<Sprite> _boxButtonSprite;
    Ref<Object> _notEnoughFundsText;
    Ref<Image> _currencyTypeImage;
    Ref<Text> _costText;
    Ref<Sprite> _currencyGoldSprite;
    Ref<Sprite> _currencyCoinsSprite;
    Colour _currencyGoldColor;
    Colour _currencyCoinsColor;
    Ref<CloseButton> _closeButton;

    // What is bought; none while the screen is closed.
    ItemDefinitionRef definition;
    CurrencyType currencyType = CurrencyType::None;
};

}  // namespace game
