#include "market/trades/trades_tab_controller.h"

#include <algorithm>
#include <typeindex>

#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/pools/list_shuffle.h"
#include "inventory/inventory_manager.h"
#include "market/filters/filter_controller.h"
#include "market/run_after.h"
#include "market/trade/trade_controller.h"
#include "market/trades/trade_comparer.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(TradesTabController);

void TradesTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _tradeController->Init();
    _filterController->Init();
    _filterButton->Clicked.Add(this, &TradesTabController::OnFilterButtonClick);
    _filterResultsView->FilterRemovedHandler = {this, &TradesTabController::OnFilterRemoved};
    _orderView->OrderChangedHandler = {this, &TradesTabController::OnOrderChanged};
    _filterController->ApplyHandler = {this, &TradesTabController::OnFiltersApplied};
    _filterResultsView->Init();
    _tradesSliderView->Init(Ref<IAsyncDataSource<TradeRef>>(this));
}

void TradesTabController::OnOpen() {
    Reload();
    const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
    market->TradeUpdatedEvent.AddListener(this, &TradesTabController::OnTradeUpdated);
    following = RunAfter(following, [market] { return market->SubscribeToTrades(); });
    BackendActionRunner::AsyncComplete(following);
}

void TradesTabController::OnClose() {
    _tradeController->Close();
    _tradesSliderView->Clear();
    const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
    if (!market) return;
    market->TradeUpdatedEvent.RemoveListener(this, &TradesTabController::OnTradeUpdated);
    following = RunAfter(following, [market] { return market->UnsubscribeFromTrades(); });
}

Task<std::vector<TradeRef>> TradesTabController::LoadData() {
    const OrderField field = _orderView->OrderField();
    const std::vector<int32_t> ids = GetInventoryItemDefinitionIds();
    TradeComparer::SkinValues skinValues;
    if (field == OrderField::SkinValue) {
        for (const int32_t id : ids) skinValues[id] = InventoryManager::Instance()->GetSkinValue(id);
    }
    const TradeComparer comparer(field, _orderView->OrderType(), std::move(skinValues));
    return Task<std::vector<TradeRef>>::Run([field, ids, comparer] {
        std::vector<TradeRef> trades;
        if (!ids.empty()) trades = OrvexMarketplaceService::Instance()->GetTrades(ids);
        if (field == OrderField::None) {
            ListShuffle::Shuffle(trades);
        } else {
            comparer.Sort(trades);
        }
        return trades;
    });
}

std::vector<int32_t> TradesTabController::GetInventoryItemDefinitionIds() const {
    std::map<std::type_index, MarketplaceFilters> kinds;
    for (const MarketplaceFilterRef& filter : _filterResultsView->Filters()) {
        const MarketplaceFilter& value = *filter;
        kinds[typeid(value)].push_back(filter);
    }
    std::vector<int32_t> ids;
    for (const auto& definition : InventoryManager::Instance()->GetInventoryItemDefinitions()) {
        const auto fits = [&](const auto& kind) {
            return std::any_of(
                kind.second.begin(), kind.second.end(),
                [&](const MarketplaceFilterRef& filter) { return filter->Matches(*definition); });
        };
        if (definition->CanBeTraded && std::all_of(kinds.begin(), kinds.end(), fits))
            ids.push_back(definition->Id);
    }
    return ids;
}

void TradesTabController::OnTradeUpdated(const TradeUpdatedEventArgs& args) {
    _tradesSliderView->UpdateContent(args.Trade,
                                     [&](const TradeRef& trade) { return *trade == *args.Trade; });
}

void TradesTabController::OnFilterButtonClick() {
    _filterController->Open(_filterResultsView->Filters());
}

void TradesTabController::OnFiltersApplied(const MarketplaceFilters& filters) {
    _filterResultsView->SetFilters(filters);
    Reload();
}

void TradesTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_tradeController));
    visit(FIELD(_orderView));
    visit(FIELD(_filterButton));
    visit(FIELD(_filterResultsView));
    visit(FIELD(_filterController));
    visit(FIELD(_tradesSliderView));
}

}  // namespace game
