/*
 * Drives the screen of one trade: its sales, the player's own order, the log, and the dialogs for
 * buying, selling and ordering. Opening fills the views, listens to the marketplace's events and
 * then subscribes to the trade; closing undoes this by the id in _trade, which therefore has to
 * stay until OnClose is through. The sales list pulls its pages through LoadData, while new sales
 * arrive by event and are put in by AddSaleRequest. Buttons only start calls or dialogs, and the
 * events that follow bring the views up to date.
 */
#include "market/trade/trade_controller.h"

#include "backend/rpc/connection_error.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/currency_controller.h"
#include "items/inspect/inspect_controller.h"
#include "market/actions/open_trade.h"
#include "market/run_after.h"
#include "market/trade/create_purchase_by_sale_controller.h"
#include "market/trade/create_purchase_controller.h"
#include "market/trade/create_sale_controller.h"
#include "market/trade/player_purchase_view.h"
#include "market/trade/trade_inventory_definition_view.h"
#include "market/trade/trade_logs_view.h"
#include "market/trade/trade_purchases_view.h"
#include "market/trade/trade_sales_scroll_view.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(TradeController);

// Sales of one page.
static constexpr int pageSize = 10;

// Dereferences the instance without a check, which is why OnClose tests it first.
static OrvexMarketplaceService& Market() {
    return *OrvexMarketplaceService::Instance();
}

void TradeController::Init() {
    // A second pass would add the click handlers again, and one tap would then act twice.
    if (IsInitialized()) return;
    TabController::Init();
    _createPurchaseController->Init();
    _createPurchaseBySaleController->Init();
    _createSaleController->Init();
    // The controller is itself the source of the list's pages: the list calls LoadData with a page
    // number and this size.
    _tradeSalesView->Init(Ref<IPagedDataSource<OpenRequestRef>>(this), pageSize);
    // The list has its own text by now.
    _tradeSalesView->EmptyText = LocalizedTexts::Marketplace::NoSales();
    _tradeSalesView->SetBuyHandler({this, &TradeController::OnBuySaleRequest});
    _tradeSalesView->SetCancelHandler({this, &TradeController::CancelRequest});
    _currencyController->Init();
    _sellButton->Clicked.Add(this, &TradeController::OnSellButtonClick);
    _inspectButton->Clicked.Add(this, &TradeController::OnInspectButtonClick);
    _tradePurchasesView->OrderButton()->Clicked.Add(this, &TradeController::OnOrderButtonClick);
    _playerPurchaseView->CancelButton()->Clicked.Add(this, &TradeController::OnCancelPurchaseButtonClick);
    _backButton->CloseHandler = {this, &TradeController::Close};
    _reloadTradeSalesButton->Clicked.Add(this, &TradeController::OnReloadButtonClick);
}

void TradeController::Open(const TradeRef& trade) {
    // Fails for what the client doesn't know.
    InventoryManager::Instance()->GetItemDefinition(trade->Definition->Id);
    // Comes after the lookup, so an unknown item leaves the current trade on screen, and before
    // the assignment, because OnClose unsubscribes by the id of the old _trade.
    Close();
    _trade = trade;
    Open();
}

void TradeController::OnOpen() {
    // Other screens that cover the menu may have come after it.
    GetObject().SetAsLastSibling();
    const InventoryManager& inventory = *InventoryManager::Instance();
    _currencyController->Open();
    _titleText->SetText(inventory.GetDisplayNameWithTags(*_trade->Definition));
    _tradeInventoryDefinitionView->SetTrade(*_trade);
    UpdateTradeInfo();
    UpdatePlayerState();
    _inspectButton->SetInteractable(inventory.IsInspectable(_trade->ItemDefinitionId));
    // Reset before the listener is added, so that a toggle left on by the last visit doesn't cause
    // a reload of its own beside the one below.
    _onlyPlayerSaleRequestsToggle->SetIsOn(false);
    _onlyPlayerSaleRequestsToggle->ValueChanged.Add(this, &TradeController::OnOnlyPlayerSaleRequestsChanged);
    _tradeSalesView->Reload();

    OrvexMarketplaceService& market = Market();
    market.TradeUpdatedEvent.AddListener(this, &TradeController::OnTradeUpdated);
    market.TradeRequestOpenedEvent.AddListener(this, &TradeController::OnTradeRequestOpened);
    market.TradeRequestClosedEvent.AddListener(this, &TradeController::OnTradeRequestClosed);
    market.PlayerRequestOpenedEvent.AddListener(this, &TradeController::OnPlayerRequestOpened);
    market.PlayerRequestClosedEvent.AddListener(this, &TradeController::OnPlayerRequestClosed);
    market.NewProcessingRequestEvent.AddListener(this, &TradeController::OnNewProcessingRequest);
    // Comes after the listeners are in place, so that updates which the subscription brings find
    // someone to hear them.
    Follow();
}

// Subscribes, then asks for the first page again to close the gap between the list's own request
// and the start of the updates. Sales that the list already has are dropped by AddSaleRequest,
// which compares their ids, so an overlap of the two answers does no harm.
Task<> TradeController::Follow() {
    // Copied, because _trade may be another one by the time an awaited call comes back.
    const int32_t id = _trade->ItemDefinitionId;
    // Chained to the previous call, so that subscribing and unsubscribing keep their order when
    // the player closes and opens trades quickly. Otherwise a late unsubscribe could end updates
    // that have just been asked for again.
    following = RunAfter(following, [id] { return Market().SubscribeToTrade(id); });
    const Task<> subscribing = BackendActionRunner::AsyncComplete(following);
    co_await subscribing;
    // Checked after each wait: by then the screen may be destroyed, closed or showing another
    // trade, and the answer would go into the wrong list.
    const auto isStillShown = [&] { return !IsMissing() && IsOpen() && _trade->ItemDefinitionId == id; };
    if (!isStillShown()) co_return;
    // What was put up for sale after the list was asked for and before the updates began.
    std::vector<OpenRequestRef> sales;
    try {
        const auto asking = Market().GetTradeOpenSaleRequestsAsync(id, 0, pageSize);
        sales = co_await asking;
    } catch (const ConnectionFailedException&) {
        // The list itself tells.
    }
    if (!isStillShown()) co_return;
    for (const OpenRequestRef& sale : sales) {
        AddSaleRequest(sale);
        // An empty list loads them itself.
        if (_tradeSalesView->Content().empty()) break;
    }
}

void TradeController::OnClose() {
    _currencyController->Close();
    _createSaleController->Close();
    _createPurchaseController->Close();
    _createPurchaseBySaleController->Close();
    _tradeLogsView->Clear();
    _onlyPlayerSaleRequestsToggle->ValueChanged.Remove(this,
                                                       &TradeController::OnOnlyPlayerSaleRequestsChanged);

    // Without the service there is nothing to take the listeners off, and Market() would
    // dereference null.
    if (!OrvexMarketplaceService::Instance()) return;
    OrvexMarketplaceService& market = Market();
    market.TradeUpdatedEvent.RemoveListener(this, &TradeController::OnTradeUpdated);
    market.TradeRequestOpenedEvent.RemoveListener(this, &TradeController::OnTradeRequestOpened);
    market.TradeRequestClosedEvent.RemoveListener(this, &TradeController::OnTradeRequestClosed);
    market.PlayerRequestOpenedEvent.RemoveListener(this, &TradeController::OnPlayerRequestOpened);
    market.PlayerRequestClosedEvent.RemoveListener(this, &TradeController::OnPlayerRequestClosed);
    market.NewProcessingRequestEvent.RemoveListener(this, &TradeController::OnNewProcessingRequest);
    // Waits its turn behind the subscription. The id is captured by value, since Open replaces
    // _trade right after closing.
    following =
        RunAfter(following, [id = _trade->ItemDefinitionId] { return Market().UnsubscribeFromTrade(id); });
}

Action<> TradeController::WayBack() {
    // Holds the id and not the controller, so the way back still leads to this trade after the
    // screen has gone on to another.
    return [id = _trade->ItemDefinitionId] { OpenTrade(id); };
}

// --- the list of sales ---

void TradeController::LoadData(int page, int size, Action<const std::vector<OpenRequestRef>&> success,
                               Failed failed) {
    // The list has two sources. With the toggle off, a page comes from the back end, later; with
    // it on, the player's own sales are at hand in the service and success is called before
    // LoadData returns.
    if (!_onlyPlayerSaleRequestsToggle->IsOn()) {
        LoadSales(page, size, success, failed);
        return;
    }
    const std::vector<OpenRequestRef> own = Market().GetOpenSaleRequests(_trade->ItemDefinitionId);
    // Both ends are clamped to the size. With 23 own sales and pages of 10, page 2 covers 20 to
    // 23, and page 3 begins and ends at 23, which gives an empty page instead of a range past the
    // end.
    const int begin = std::min(page * size, int(own.size()));
    success({own.begin() + begin, own.begin() + std::min(begin + size, int(own.size()))});
}

// LoadData drops the task, so the outcome is told through the callbacks alone. The try covers the
// call of success as well, so an exception from there also ends in failed.
Task<> TradeController::LoadSales(int page, int size, Action<const std::vector<OpenRequestRef>&> success,
                                  Failed failed) {
    std::exception_ptr failure;
    try {
        const auto sales = Market().GetTradeOpenSaleRequestsAsync(_trade->ItemDefinitionId, page, size);
        success(co_await sales);
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) failed(failure);
}

// Takes sales from the opening event and from Follow. Purchase requests, repeated ids and, with
// the toggle on, other players' sales are left out. The place search relies on the loaded sales
// being in ascending order of price.
void TradeController::AddSaleRequest(const OpenRequestRef& request) {
    if (request->IsPurchaseRequest()) return;
    const std::vector<OpenRequestRef>& loaded = _tradeSalesView->Content();
    // With nothing loaded there is no order to fit into, so the list is asked for afresh and the
    // sale comes with its page.
    if (loaded.empty()) return _tradeSalesView->Reload();
    if (_onlyPlayerSaleRequestsToggle->IsOn() && !request->Creator->IsLocal()) return;
    // The page with it may have come first.
    const auto isSame = [&](const OpenRequestRef& other) { return other->RequestId == request->RequestId; };
    if (std::any_of(loaded.begin(), loaded.end(), isSame)) return;
    // The first sale that costs as much or more: among 10, 11 and 12 a new one at 12 gets index 2,
    // before its equal.
    const auto place = std::find_if(loaded.begin(), loaded.end(), [&](const OpenRequestRef& other) {
        return other->Price >= request->Price;
    });
    // Behind all of them it comes with a later page, if there is one.
    if (place == loaded.end() && !_tradeSalesView->FullyLoaded()) return;
    // The end is reached here only when the list is fully loaded; the index then equals the size
    // and the sale is appended.
    _tradeSalesView->InsertContent(request, int(place - loaded.begin()));
}

void TradeController::CancelRequest(const OpenRequestRef& request) {
    // Nothing on screen changes yet. The row and the player's order are updated when the closing
    // events arrive.
    BackendActionRunner::AsyncComplete(Market().CancelRequest(request->RequestId));
}

// --- what is shown ---

void TradeController::UpdateTradeInfo() {
    _tradePurchasesView->SetTrade(*_trade);
    _tradeSalesQuantityText->GetObject().SetActive(_trade->SalesCount > 0);
    _tradeSalesQuantityText->SetText(
        FormatText(LocalizedTexts::Marketplace::SalesQuantity(), _trade->SalesCount));
}

void TradeController::UpdatePlayerState() {
    UpdatePlayerPurchase();
    UpdateSellButton();
}

void TradeController::UpdatePlayerPurchase() {
    // An order in processing goes before an open one. If there is neither, the view gets null and
    // shows its empty state.
    const auto processing = Market().GetProcessingPurchaseRequest(_trade->ItemDefinitionId);
    // One that answers a sale isn't an order.
    if (processing && processing->BySaleRequestId.empty()) {
        _playerPurchaseView->SetPurchaseRequest(processing);
    } else {
        _playerPurchaseView->SetPurchaseRequest(Market().GetOpenPurchaseRequest(_trade->ItemDefinitionId));
    }
}

void TradeController::UpdateSellButton() {
    _sellButton->SetInteractable(FindItemToSell() && !InventoryManager::Instance()->IsInventoryBlocked());
}

// The first item that isn't worn ends the search; a worn one is merely remembered. With a worn, a
// temporary and a spare copy the spare is returned, and without the spare the worn one. Temporary
// items don't count, so a player who has nothing else gets null.
InventoryItemRef TradeController::FindItemToSell() const {
    InventoryItemRef worn;
    for (const InventoryItemRef& item : InventoryManager::Instance()->GetInventoryItems()) {
        if (item->Definition->Id != _trade->ItemDefinitionId ||
            InventoryExtension::IsTemporary(*item->ItemProperties))
            continue;
        if (!InventoryExtension::IsEquipped(*item) && !InventoryExtension::IsEquippedForAnyTeam(*item))
            return item;
        if (!worn) worn = item;
    }
    return worn;
}

// --- what the back end tells ---

static void LogHeard(const std::string& event, const std::string& id) {
    LoggerOf<TradeController>().Info(event + " " + id);
}

bool TradeController::IsShown(const OrvexMarketplaceRequest& request) const {
    return request.ItemDefinitionId == _trade->ItemDefinitionId;
}

// Replaces _trade with the newer object, so the counts shown come from the update and not from the
// trade the screen was opened with.
void TradeController::OnTradeUpdated(const TradeUpdatedEventArgs& args) {
    if (!(*args.Trade == *_trade)) return;
    LogHeard("OnTradeUpdated", std::to_string(args.Trade->ItemDefinitionId));
    _trade = args.Trade;
    UpdateTradeInfo();
}

void TradeController::OnTradeRequestOpened(const TradeRequestOpenedEventArgs& args) {
    if (!IsShown(*args.Request)) return;
    LogHeard("OnTradeRequestOpened", args.Request->RequestId);
    _tradeLogsView->AddLog(*args.Request);
    AddSaleRequest(args.Request);
}

void TradeController::OnTradeRequestClosed(const TradeRequestClosedEventArgs& args) {
    if (!IsShown(*args.Request)) return;
    LogHeard("OnTradeRequestClosed", args.Request->RequestId);
    _tradeLogsView->AddLog(*args.Request);
    if (!args.Request->IsSaleRequest()) return;
    // Registered before UpdateView, so that the row can already show the outcome when it is
    // redrawn. The sale stays in the list and the rows below keep their places. A closed purchase
    // request has been logged above and has no row here.
    _tradeSalesView->AddClosedRequest(args.Request);
    _tradeSalesView->UpdateView(
        [&](const OpenRequestRef& sale) { return sale->RequestId == args.Request->RequestId; });
}

// Needs no IsShown check, here or in OnPlayerRequestClosed: UpdatePlayerState asks the service by
// the id of the trade on screen, so an event of another trade just repeats the present state.
void TradeController::OnPlayerRequestOpened(const PlayerRequestOpenedEventArgs& args) {
    LogHeard("OnPlayerRequestOpened", args.Request->RequestId);
    UpdatePlayerState();
}

void TradeController::OnPlayerRequestClosed(const PlayerRequestClosedEventArgs& args) {
    LogHeard("OnPlayerRequestClosed", args.Request->RequestId);
    UpdatePlayerState();
}

// --- what the player taps ---

void TradeController::OnReloadButtonClick() {
    _tradeSalesView->Reload();
}

void TradeController::OnSellButtonClick() {
    // Searched again at the tap, since the inventory may have changed after the button was
    // enabled.
    if (const InventoryItemRef item = FindItemToSell()) _createSaleController->Open(item);
}

void TradeController::OnInspectButtonClick() {
    InspectController::Instance()->Open(_trade->Definition);
}

void TradeController::OnOrderButtonClick() {
    _createPurchaseController->Open(_trade);
}

void TradeController::OnCancelPurchaseButtonClick() {
    // The order may have been settled this moment.
    if (const OpenRequestRef order = Market().GetOpenPurchaseRequest(_trade->ItemDefinitionId))
        CancelRequest(order);
}

void TradeController::OnBuySaleRequest(const OpenRequestRef& request) {
    _createPurchaseBySaleController->Open(request);
}

void TradeController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_currencyController));
    visit(FIELD(_createPurchaseController));
    visit(FIELD(_createPurchaseBySaleController));
    visit(FIELD(_createSaleController));
    visit(FIELD(_tradeInventoryDefinitionView));
    visit(FIELD(_tradePurchasesView));
    visit(FIELD(_playerPurchaseView));
    visit(FIELD(_onlyPlayerSaleRequestsToggle));
    visit(FIELD(_tradeSalesQuantityText));
    visit(FIELD(_reloadTradeSalesButton));
    visit(FIELD(_tradeSalesView));
    visit(FIELD(_tradeLogsView));
    visit(FIELD(_inspectButton));
    visit(FIELD(_sellButton));
    visit(FIELD(_backButton));
}

}  // namespace game
