#pragma once

#include "market/trades/order_view.h"
#include "market/trades/trades_slider_view.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class FilterController;
class FilterResultsView;
class MarketplaceFilter;
class TradeController;
struct TradeUpdatedEventArgs;

// The market's first tab: a trade for each item that can be traded and passes the filters, in the chosen
// order or in any. The filters and the order stay while it is closed.
class TradesTabController : public TabController<TradesTabController>, public IAsyncDataSource<TradeRef> {
public:
    // The order that the player has chosen, in "trade_comparer.h".
    class TradeComparer;

    // Initialises also the trade screen and the filter screen.
    void Init() override;
    Task<std::vector<TradeRef>> LoadData() override;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    std::vector<int32_t> GetInventoryItemDefinitionIds() const;
    void Reload() { _tradesSliderView->Reload(); }
    void OnTradeUpdated(const TradeUpdatedEventArgs& args);
    void OnFilterButtonClick();
    void OnFiltersApplied(const std::vector<std::shared_ptr<const MarketplaceFilter>>& filters);
    void OnFilterRemoved(const std::shared_ptr<const MarketplaceFilter>&) { Reload(); }
    void OnOrderChanged() { Reload(); }

    Ref<TradeController> _tradeController;
    Ref<OrderView> _orderView;
    Ref<Button> _filterButton;
    Ref<FilterResultsView> _filterResultsView;
    Ref<FilterController> _filterController;
    Ref<TradesSliderView> _tradesSliderView;

    // The last call that began or ended the updates.
    Task<> following;
};

}  // namespace game
