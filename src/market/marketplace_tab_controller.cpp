#include "market/marketplace_tab_controller.h"

#include "backend/services/marketplace/orvex_marketplace_service.h"

namespace game {

REGISTER_CLASS(MarketplaceTabController);

void MarketplaceTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _tradesTabController->Init();
    _openRequestsTabController->Init();
    _closedRequestsTabController->Init();
    // The template draws the first button chosen, and the second one as the others are.
    selectedLook = LookOf(_tradeButton);
    normalLook = LookOf(_openRequestsButton);
    _tradeButton->Clicked.Add(this, &MarketplaceTabController::OnTradesButtonClick);
    _openRequestsButton->Clicked.Add(this, &MarketplaceTabController::OnOpenRequestsButtonClick);
    _closedRequestsButton->Clicked.Add(this, &MarketplaceTabController::OnClosedRequestsButtonClick);
}

void MarketplaceTabController::OnOpen() {
    const bool isAvailable = OrvexMarketplaceService::Instance()->IsEnabled();
    ShowNotAvailableState(!isAvailable);
    if (isAvailable) OnTradesButtonClick();
}

void MarketplaceTabController::OnClose() {
    SwitchTab(nullptr);
}

Action<> MarketplaceTabController::WayBack() {
    if (currentTab == _openRequestsTabController)
        return {this, &MarketplaceTabController::OnOpenRequestsButtonClick};
    if (currentTab == _closedRequestsTabController)
        return {this, &MarketplaceTabController::OnClosedRequestsButtonClick};
    return nullptr;
}

void MarketplaceTabController::ShowNotAvailableState(bool shown) {
    _notAvailableState->SetActive(shown);
    for (const Ref<ButtonEx>& button : {_tradeButton, _openRequestsButton, _closedRequestsButton})
        button->GetObject().SetActive(!shown);
}

MarketplaceTabController::Look MarketplaceTabController::LookOf(const Ref<ButtonEx>& button) {
    return {button->TargetGraphic()->GetColour(), button->GetText()->GetColour()};
}

void MarketplaceTabController::HighlightButton(const Ref<ButtonEx>& chosen) {
    for (const Ref<ButtonEx>& button : {_tradeButton, _openRequestsButton, _closedRequestsButton}) {
        const Look& look = button == chosen ? selectedLook : normalLook;
        button->TargetGraphic()->SetColour(look.background);
        button->GetText()->SetColour(look.text);
    }
}

void MarketplaceTabController::SwitchTab(const Ref<ITabController>& tab) {
    if (currentTab) currentTab->Close();
    currentTab = tab;
    if (currentTab) currentTab->Open();
}

void MarketplaceTabController::OnTradesButtonClick() {
    HighlightButton(_tradeButton);
    SwitchTab(_tradesTabController);
}

void MarketplaceTabController::OnOpenRequestsButtonClick() {
    HighlightButton(_openRequestsButton);
    SwitchTab(_openRequestsTabController);
}

void MarketplaceTabController::OnClosedRequestsButtonClick() {
    HighlightButton(_closedRequestsButton);
    SwitchTab(_closedRequestsTabController);
}

void MarketplaceTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_notAvailableState));
    visit(FIELD(_tradeButton));
    visit(FIELD(_openRequestsButton));
    visit(FIELD(_closedRequestsButton));
    visit(FIELD(_tradesTabController));
    visit(FIELD(_openRequestsTabController));
    visit(FIELD(_closedRequestsTabController));
}

}  // namespace game
