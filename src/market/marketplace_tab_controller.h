#pragma once

#include "market/requests/closed_requests_tab_controller.h"
#include "market/requests/open_requests_tab_controller.h"
#include "market/trades/trades_tab_controller.h"
#include "ui/button_ex.h"

namespace game {

// The market, a tab of the inventory section, with tabs of its own. Each opening begins with the trades.
class MarketplaceTabController : public TabController<MarketplaceTabController> {
public:
    Action<> WayBack() override;
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    // How one of the buttons looks.
    struct Look {
        Colour background;
        Colour text;
    };
    static Look LookOf(const Ref<ButtonEx>& button);
    // Says that the market is closed, in place of the tabs, or no longer.
    void ShowNotAvailableState(bool shown);
    void HighlightButton(const Ref<ButtonEx>& chosen);
    void SwitchTab(const Ref<ITabController>& tab);
    void OnTradesButtonClick();
    void OnOpenRequestsButtonClick();
    void OnClosedRequestsButtonClick();

    Ref<Object> _notAvailableState;
    Ref<ButtonEx> _tradeButton;
    Ref<ButtonEx> _openRequestsButton;
    Ref<ButtonEx> _closedRequestsButton;
    Ref<TradesTabController> _tradesTabController;
    Ref<OpenRequestsTabController> _openRequestsTabController;
    Ref<ClosedRequestsTabController> _closedRequestsTabController;

    Ref<ITabController> currentTab;
    Look selectedLook;
    Look normalLook;
};

}  // namespace game
