#pragma once

#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// So much gold, with its price.
class GoldCurrencyPackView : public View {
public:
    Action<> ClickHandler;
    void SetLocalizedPrice(const std::string& value) { _localizedPriceText->SetText(value); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnButtonClick() { ClickHandler(); }

    Ref<Button> _button;
    Ref<Text> _localizedPriceText;
};

// Where the player gets gold. Screens that miss some open it with the amount:
//
//     GoldCurrencyController::Instance()->Open(price - inventory->GetGoldAmount());
class GoldCurrencyController : public TabController<GoldCurrencyController> {
public:
    using TabController::Open;
    void Open(float requiredAmount);
    // The market's screens, which ask for gold too, cover the whole menu.
    bool IsFullScreen() const override { return true; }

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override { requiredAmount = 0; }

private:
    struct Pack {
        int gold;
        Ref<GoldCurrencyPackView> GoldCurrencyController::* view;
    };
    static const Pack Packs[];

    Task<> Get(int gold);
    void RefreshRequiredAmount();
    void OnCloseClick() {
        if (!packActionInProgress) Close();
    }

    Ref<CloseButton> _closeButton;
    Ref<GoldCurrencyPackView> _goldPack100;
    Ref<GoldCurrencyPackView> _goldPack500;
    Ref<GoldCurrencyPackView> _goldPack1000;
    Ref<GoldCurrencyPackView> _goldPack3000;
    Ref<Text> _notEnoughFundsText;
    Colour _goldColor;

    bool packActionInProgress = false;
    // How much is missing for what the player was about to buy; 0 when that is nothing.
    float requiredAmount = 0;
};

}  // namespace game
