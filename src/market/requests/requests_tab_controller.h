#pragma once

#include "engine/widgets/control.h"
#include "market/market_refs.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The base of the tabs with the player's own requests: their sales, with which each opening begins, or their
// purchases.
template <class T>
class RequestsTabController : public TabController<T> {
public:
    void Init() override {
        TabController<T>::Init();
        // The template draws the first one chosen.
        _selectedColor = _salesButton->TargetGraphic()->GetColour();
        _unselectedColor = _purchasesButton->TargetGraphic()->GetColour();
        _salesButton->Clicked.Add(this, &RequestsTabController::OnSalesClick);
        _purchasesButton->Clicked.Add(this, &RequestsTabController::OnPurchasesClick);
    }
    Action<> WayBack() override {
        const bool isSale = _requestType == OrvexMarketplaceRequestType::Sale;
        return {this,
                isSale ? &RequestsTabController::OnSalesClick : &RequestsTabController::OnPurchasesClick};
    }
    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_salesButton));
        visit(FIELD(_purchasesButton));
    }

protected:
    // Overrides of both call their base first.
    void OnOpen() override {
        _requestType = OrvexMarketplaceRequestType::Sale;
        UpdateTypeButtons();
        LoadRequests();
    }
    void OnClose() override {}
    // Fills the list anew with requests of the type.
    virtual void LoadRequests() = 0;
    OrvexMarketplaceRequestType RequestType() const { return _requestType; }

private:
    void OnSalesClick() { Show(OrvexMarketplaceRequestType::Sale); }
    void OnPurchasesClick() { Show(OrvexMarketplaceRequestType::Purchase); }
    void Show(OrvexMarketplaceRequestType type) {
        _requestType = type;
        LoadRequests();
        UpdateTypeButtons();
    }
    void UpdateTypeButtons() {
        const bool isSale = _requestType == OrvexMarketplaceRequestType::Sale;
        _salesButton->TargetGraphic()->SetColour(isSale ? _selectedColor : _unselectedColor);
        _purchasesButton->TargetGraphic()->SetColour(isSale ? _unselectedColor : _selectedColor);
    }

    Ref<Button> _salesButton;
    Ref<Button> _purchasesButton;
    Colour _selectedColor;
    Colour _unselectedColor;
    OrvexMarketplaceRequestType _requestType = OrvexMarketplaceRequestType::None;
};

}  // namespace game
