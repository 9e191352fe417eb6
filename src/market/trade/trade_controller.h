#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/close_button.h"
#include "ui/lists/data_sources.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class CreatePurchaseBySaleController;
class CreatePurchaseController;
class CreateSaleController;
class CurrencyController;
class PlayerPurchaseView;
class TradeInventoryDefinitionView;
class TradeLogsView;
class TradePurchasesView;
class TradeSalesScrollView;
struct NewProcessingRequestEventArgs;
struct PlayerRequestClosedEventArgs;
struct PlayerRequestOpenedEventArgs;
struct TradeRequestClosedEventArgs;
struct TradeRequestOpenedEventArgs;
struct TradeUpdatedEventArgs;

// One trade: everything that is on sale of an item, who wants to buy it, and what happens meanwhile. From
// here the player buys, sells and orders.
class TradeController : public TabController<TradeController>, public IPagedDataSource<OpenRequestRef> {
public:
    void Init() override;
    using TabController::Open;
    // Opens the screen, in place of another trade that is open. Exception for an item that the client doesn't
    // know.
    void Open(const TradeRef& trade);
    bool IsFullScreen() const override { return true; }
    Action<> WayBack() override;

    // Does nothing: the list never asks for the count.
    void LoadCount(Action<int>, Failed) override {}
    void LoadData(int page, int size, Action<const std::vector<OpenRequestRef>&> success,
                  Failed failed) override;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    Task<> LoadSales(int page, int size, Action<const std::vector<OpenRequestRef>&> success, Failed failed);
    // Has the back end tell of what happens in this trade.
    Task<> Follow();
    // Puts a new sale where its price belongs among those that are loaded.
    void AddSaleRequest(const OpenRequestRef& request);
    void CancelRequest(const OpenRequestRef& request);

    bool IsShown(const OrvexMarketplaceRequest& request) const;
    void UpdateTradeInfo();
    void UpdatePlayerPurchase();
    void UpdateSellButton();
    void UpdatePlayerState();
    // The item that the player would offer: something that they don't wear, if there is such a thing. None
    // when they have nothing to sell.
    std::shared_ptr<struct OrvexInventoryItem> FindItemToSell() const;

    void OnTradeUpdated(const TradeUpdatedEventArgs& args);
    void OnTradeRequestOpened(const TradeRequestOpenedEventArgs& args);
    void OnTradeRequestClosed(const TradeRequestClosedEventArgs& args);
    void OnPlayerRequestOpened(const PlayerRequestOpenedEventArgs& args);
    void OnPlayerRequestClosed(const PlayerRequestClosedEventArgs& args);
    void OnNewProcessingRequest(const NewProcessingRequestEventArgs&) { UpdatePlayerState(); }

    void OnOnlyPlayerSaleRequestsChanged(bool) { OnReloadButtonClick(); }
    void OnReloadButtonClick();
    void OnSellButtonClick();
    void OnInspectButtonClick();
    void OnOrderButtonClick();
    void OnCancelPurchaseButtonClick();
    void OnBuySaleRequest(const OpenRequestRef& request);

    Ref<Text> _titleText;
    Ref<CurrencyController> _currencyController;
    Ref<CreatePurchaseController> _createPurchaseController;
    Ref<CreatePurchaseBySaleController> _createPurchaseBySaleController;
    Ref<CreateSaleController> _createSaleController;
    Ref<TradeInventoryDefinitionView> _tradeInventoryDefinitionView;
    Ref<TradePurchasesView> _tradePurchasesView;
    Ref<PlayerPurchaseView> _playerPurchaseView;
    Ref<Toggle> _onlyPlayerSaleRequestsToggle;
    Ref<Text> _tradeSalesQuantityText;
    Ref<Button> _reloadTradeSalesButton;
    Ref<TradeSalesScrollView> _tradeSalesView;
    Ref<TradeLogsView> _tradeLogsView;
    Ref<Button> _inspectButton;
    Ref<Button> _sellButton;
    Ref<CloseButton> _backButton;

    TradeRef _trade;
    // The last call that began or ended the updates.
    Task<> following;
};

}  // namespace game
