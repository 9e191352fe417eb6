#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/inventory/orvex_inventory_item.h"
#include "backend/services/marketplace/orvex_marketplace_request.h"
#include "backend/services/marketplace/orvex_marketplace_trade.h"
#include "engine/base/guarded.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class MarketplaceRemoteEventListener;
class MarketplaceRemoteService;
class RpcClient;

class MarketplaceException : public Exception {
public:
    using Exception::Exception;
};

struct NewProcessingRequestEventArgs {
    std::shared_ptr<OrvexMarketplaceProcessingRequest> Request;
};
struct PlayerRequestOpenedEventArgs {
    std::shared_ptr<OrvexMarketplaceOpenRequest> Request;
};
struct PlayerRequestClosedEventArgs {
    std::shared_ptr<OrvexMarketplaceClosedRequest> Request;
    // What the player got: the bought item, or the one that a cancelled sale gives back.
    std::shared_ptr<OrvexInventoryItem> InventoryItem;
};
struct TradeUpdatedEventArgs {
    std::shared_ptr<OrvexMarketplaceTrade> Trade;
};
struct TradeRequestOpenedEventArgs {
    std::shared_ptr<OrvexMarketplaceOpenRequest> Request;
};
struct TradeRequestClosedEventArgs {
    std::shared_ptr<OrvexMarketplaceClosedRequest> Request;
};

// The market where players sell items to each other. A request of the player is first processing, then open,
// then closed; the back end tells of each step. The caches hold their own requests only.
class OrvexMarketplaceService : public OrvexService<OrvexMarketplaceService> {
public:
    using OpenRequests = std::vector<std::shared_ptr<OrvexMarketplaceOpenRequest>>;
    using ClosedRequests = std::vector<std::shared_ptr<OrvexMarketplaceClosedRequest>>;
    using ProcessingRequests = std::vector<std::shared_ptr<OrvexMarketplaceProcessingRequest>>;
    using Trades = std::vector<std::shared_ptr<OrvexMarketplaceTrade>>;
    using Type = OrvexMarketplaceRequestType;
    using Reason = OrvexMarketplaceClosingReason;

    static constexpr const char* TradesTopic = "marketplace_trades";
    static constexpr const char* TradeTopic = "marketplace_trade_";

    explicit OrvexMarketplaceService(RpcClient& client);
    ~OrvexMarketplaceService() override;

    OrvexEvent<const NewProcessingRequestEventArgs&> NewProcessingRequestEvent;
    OrvexEvent<const PlayerRequestOpenedEventArgs&> PlayerRequestOpenedEvent;
    OrvexEvent<const PlayerRequestClosedEventArgs&> PlayerRequestClosedEvent;
    // Events of trades come for those that are subscribed to.
    OrvexEvent<const TradeUpdatedEventArgs&> TradeUpdatedEvent;
    OrvexEvent<const TradeRequestOpenedEventArgs&> TradeRequestOpenedEvent;
    OrvexEvent<const TradeRequestClosedEventArgs&> TradeRequestClosedEvent;

    // The settings; none before the first load.
    std::shared_ptr<const OrvexMarketplaceSettings> Settings() const { return settings; }
    bool IsEnabled() const;

    // Creating a request returns its id; it is processing then. The item leaves the inventory with its sale;
    // a purchase is paid when it closes. What the client can't find fails before the back end is asked.
    Task<std::string> CreateSaleRequest(int32_t inventoryItemId, float price);
    Task<std::string> CreatePurchaseRequest(int32_t itemDefinitionId, float price, int32_t quantity);
    // ArgumentNullException "saleRequest" at once when there is none.
    Task<std::string> CreatePurchaseRequestBySale(
        const std::shared_ptr<OrvexMarketplaceOpenRequest>& saleRequest);
    // Cancels an open request, which stays open until the back end has closed it.
    Task<> CancelRequest(const std::string& requestId);

    // The player's own requests from the caches, newest first. Never waits for the network.
    ProcessingRequests GetProcessingRequests() const;
    ProcessingRequests GetProcessingRequests(Type type) const;
    OpenRequests GetOpenRequests() const;
    OpenRequests GetOpenRequests(Type type) const;
    OpenRequests GetOpenSaleRequests(int32_t itemDefinitionId) const;
    // One of the player's purchases of an item, or none.
    std::shared_ptr<OrvexMarketplaceProcessingRequest> GetProcessingPurchaseRequest(
        int32_t itemDefinitionId) const;
    std::shared_ptr<OrvexMarketplaceOpenRequest> GetOpenPurchaseRequest(int32_t itemDefinitionId) const;
    bool IsOpenRequestExists(const std::string& requestId) const;
    // MarketplaceException when there is none.
    std::shared_ptr<OrvexMarketplaceOpenRequest> GetOpenRequest(const std::string& requestId) const;

    // The player's closed requests, from the back end, page by page.
    Task<int32_t> GetClosedRequestsCount(Type type, Reason reason);
    Task<ClosedRequests> GetClosedRequestsAsync(Type type, Reason reason, int32_t page, int32_t size);
    Task<ClosedRequests> GetClosedRequestsAsync(Type type, int32_t page, int32_t size) {
        return GetClosedRequestsAsync(type, Reason::None, page, size);
    }
    Task<ClosedRequests> GetClosedRequestsAsync(int32_t page, int32_t size) {
        return GetClosedRequestsAsync(Type::None, Reason::None, page, size);
    }
    // The open requests of all players.
    Task<OpenRequests> GetTradeOpenSaleRequestsAsync(int32_t itemDefinitionId, int32_t page, int32_t size);
    Task<OpenRequests> GetTradeOpenPurchaseRequestsAsync(int32_t itemDefinitionId, int32_t page,
                                                         int32_t size);

    // The trades of items. What nobody has traded has an empty trade; of several, these come last. GetTrades
    // and GetTrade block.
    Task<Trades> GetTradesAsync(const std::vector<int32_t>& itemDefinitionIds);
    Trades GetTrades(const std::vector<int32_t>& itemDefinitionIds);
    Task<std::shared_ptr<OrvexMarketplaceTrade>> GetTradeAsync(int32_t itemDefinitionId);
    std::shared_ptr<OrvexMarketplaceTrade> GetTrade(int32_t itemDefinitionId);

    Task<> SubscribeToTrades();
    Task<> UnsubscribeFromTrades();
    // The id is the item definition's.
    Task<> SubscribeToTrade(int32_t tradeId);
    Task<> UnsubscribeFromTrade(int32_t tradeId);

    void Load() override;
    void PostLoad() override;
    void BindEvents() override;
    void UnbindEvents() override;
    void Unload() override;

private:
    struct Loaded;
    template <class Request>
    using Cache = std::map<std::string, std::shared_ptr<Request>>;

    static std::shared_ptr<OrvexMarketplaceProcessingRequest> NewRequest(
        const std::string& requestId, Type type,
        std::shared_ptr<const OrvexInventoryItemDefinition> definition, float price);
    void CreateProcessingRequest(const std::shared_ptr<OrvexMarketplaceProcessingRequest>& request);
    void OnPlayerRequestOpened(const std::shared_ptr<OrvexMarketplaceOpenRequest>& request);
    void OnPlayerRequestClosed(const std::shared_ptr<OrvexMarketplaceClosedRequest>& request,
                               const std::shared_ptr<OrvexInventoryItem>& item);
    std::shared_ptr<OrvexMarketplaceOpenRequest> FindOpenRequest(const std::string& requestId) const;
    template <class Request, class Filter>
    std::vector<std::shared_ptr<Request>> Newest(const Cache<Request>& cache, const Filter& filter) const
        REQUIRES(mutex);
    template <class Request>
    std::shared_ptr<Request> FindPurchase(const Cache<Request>& cache, int32_t itemDefinitionId) const
        REQUIRES(mutex);

    RpcClient& client;
    const std::unique_ptr<MarketplaceRemoteService> remote;
    const std::shared_ptr<MarketplaceRemoteEventListener> listener;
    Guarded<std::shared_ptr<const OrvexMarketplaceSettings>> settings;
    std::unique_ptr<Loaded> loaded;

    // Held from asking the back end for a request until that is in the cache: events about it wait. Never on
    // the main thread. Taken before the inventory's lock and before the next one.
    Mutex ordering;
    // Guards the caches, for moments only.
    mutable Mutex mutex;
    Cache<OrvexMarketplaceProcessingRequest> processingRequests GUARDED_BY(mutex);
    Cache<OrvexMarketplaceOpenRequest> openRequests GUARDED_BY(mutex);
};

}  // namespace game
