#include "backend/services/marketplace/orvex_marketplace_service.h"

#include <algorithm>

#include "backend/rpc/call_together.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/marketplace_remote_event_listener.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "backend/services/inventory/inventory_mapper.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/marketplace_mapper.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {

using namespace schema::marketplace;

namespace {

const auto all = [](const auto&) { return true; };

// Fills the arguments of both calls for closed requests.
template <class Args>
Args FilterBy(OrvexMarketplaceRequestType type, OrvexMarketplaceClosingReason reason) {
    Args args;
    if (type != OrvexMarketplaceRequestType::None) args.set_type(MarketplaceRequestTypeMapper::ToProto(type));
    if (reason != OrvexMarketplaceClosingReason::None) {
        args.set_reason(MarketplaceClosingReasonMapper::ToProto(reason));
    }
    return args;
}

template <class Args>
Args PageOf(int32_t itemDefinitionId, int32_t page, int32_t size) {
    Args args;
    args.set_id(itemDefinitionId);
    args.set_page(page);
    args.set_size(size);
    return args;
}

std::shared_ptr<OrvexMarketplaceTrade> GetEmptyTrade(int32_t id) {
    Trade trade;
    trade.set_id(id);
    return MarketplaceTradeMapper().ToOriginal(trade);
}

}  // namespace

// What the back end has sent, until it is known who has signed in and which items there are.
struct OrvexMarketplaceService::Loaded {
    std::vector<ProcessingRequest> processing;
    std::vector<OpenRequest> open;
};

OrvexMarketplaceService::OrvexMarketplaceService(RpcClient& client)
    : client(client),
      remote(std::make_unique<MarketplaceRemoteService>(&client)),
      listener(std::make_shared<MarketplaceRemoteEventListener>()),
      loaded(std::make_unique<Loaded>()) {
    listener->OnPlayerRequestOpened = [this](const OnPlayerRequestOpenedEvent& event) {
        Logger::Debug("OnPlayerRequestOpened " + event.request().id());
        OnPlayerRequestOpened(MarketplaceOpenRequestMapper().ToOriginal(event.request()));
    };
    listener->OnPlayerRequestClosed = [this](const OnPlayerRequestClosedEvent& event) {
        Logger::Debug("OnPlayerRequestClosed " + event.request().id());
        const auto request = MarketplaceClosedRequestMapper().ToOriginal(event.request());
        std::shared_ptr<OrvexInventoryItem> item;
        if (event.has_item()) {
            item = InventoryItemMapper(OrvexInventoryService::Instance()->Definitions())
                       .ToOriginal(event.item());
        }
        OnPlayerRequestClosed(request, item);
    };
    listener->OnTradeUpdated = [this](const OnTradeUpdatedEvent& event) {
        Logger::Debug("OnTradeUpdated " + std::to_string(event.trade().id()));
        TradeUpdatedEvent.Invoke({MarketplaceTradeMapper().ToOriginal(event.trade())});
    };
    listener->OnTradeRequestOpened = [this](const OnTradeRequestOpenedEvent& event) {
        Logger::Debug("OnTradeRequestOpened " + event.request().id());
        TradeRequestOpenedEvent.Invoke({MarketplaceOpenRequestMapper().ToOriginal(event.request())});
    };
    listener->OnTradeRequestClosed = [this](const OnTradeRequestClosedEvent& event) {
        Logger::Debug("OnTradeRequestClosed " + event.request().id());
        TradeRequestClosedEvent.Invoke({MarketplaceClosedRequestMapper().ToOriginal(event.request())});
    };
}

OrvexMarketplaceService::~OrvexMarketplaceService() = default;

void OrvexMarketplaceService::Load() {
    Unload();
    *loaded = {};
    settings = MarketplaceSettingsMapper().ToOriginal(remote->GetMarketplaceSettings());
    if (!IsEnabled()) return;
    std::tie(loaded->processing, loaded->open) =
        CallTogether(remote->GetPlayerProcessingRequests, remote->GetPlayerOpenRequests);
}

void OrvexMarketplaceService::PostLoad() {
    const std::shared_ptr<OrvexPlayer> me = OrvexPlayerService::Instance()->Player;
    Cache<OrvexMarketplaceProcessingRequest> processing;
    for (const auto& request : MarketplaceProcessingRequestMapper().ToOriginalList(loaded->processing)) {
        request->Creator = me;
        processing[request->RequestId] = request;
    }
    Cache<OrvexMarketplaceOpenRequest> open;
    for (const auto& request : MarketplaceOpenRequestMapper().ToOriginalList(loaded->open)) {
        request->Creator = me;
        open[request->RequestId] = request;
    }
    *loaded = {};
    const Lock lock(mutex);
    processingRequests.swap(processing);
    openRequests.swap(open);
}

void OrvexMarketplaceService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexMarketplaceService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

void OrvexMarketplaceService::Unload() {
    const Lock lock(mutex);
    processingRequests.clear();
    openRequests.clear();
}

bool OrvexMarketplaceService::IsEnabled() const {
    const std::shared_ptr<const OrvexMarketplaceSettings> known = settings;
    return known && known->Enabled;
}

std::shared_ptr<OrvexMarketplaceProcessingRequest> OrvexMarketplaceService::NewRequest(
    const std::string& requestId, Type type, std::shared_ptr<const OrvexInventoryItemDefinition> definition,
    float price) {
    auto request = std::make_shared<OrvexMarketplaceProcessingRequest>();
    request->RequestId = requestId;
    request->ItemDefinitionId = definition->Id;
    request->Definition = std::move(definition);
    request->Creator = OrvexPlayerService::Instance()->Player;
    request->Price = price;
    request->CreateDate = OrvexPlayerApi::GetTimeInMilliseconds();
    request->Type = type;
    return request;
}

void OrvexMarketplaceService::CreateProcessingRequest(
    const std::shared_ptr<OrvexMarketplaceProcessingRequest>& request) {
    {
        const Lock lock(mutex);
        if (!processingRequests.emplace(request->RequestId, request).second) {
            throw DuplicateKeyException("Request " + request->RequestId + " is processing already");
        }
    }
    NewProcessingRequestEvent.Invoke({request});
}

Task<std::string> OrvexMarketplaceService::CreateSaleRequest(int32_t inventoryItemId, float price) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const Ref<OrvexInventoryService> inventory = OrvexInventoryService::Instance();
        const std::shared_ptr<OrvexInventoryItem> item = inventory->GetInventoryItem(inventoryItemId);
        if (!item->Definition) {
            throw MarketplaceException("Item " + std::to_string(inventoryItemId) + " has no definition");
        }
        CreateSaleRequestArgs args;
        args.set_itemid(inventoryItemId);
        args.set_price(price);
        const Lock order(ordering);
        const std::string id = remote->CreateSaleRequest(args);
        const auto request = NewRequest(id, Type::Sale, item->Definition, price);
        request->ItemProperties = item->ItemProperties;
        Logger::Debug("CreateSaleRequest " + id);
        InventoryOps ops = inventory->CreateInventoryOps();
        ops.Consume(inventoryItemId, 1);
        ops.Apply();
        CreateProcessingRequest(request);
        return id;
    });
}

Task<std::string> OrvexMarketplaceService::CreatePurchaseRequest(int32_t itemDefinitionId, float price,
                                                                 int32_t quantity) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const auto definition =
            OrvexInventoryService::Instance()->GetInventoryItemDefinition(itemDefinitionId);
        CreatePurchaseRequestArgs args;
        args.set_itemdefinitionid(itemDefinitionId);
        args.set_price(price);
        args.set_quantity(quantity);
        const Lock order(ordering);
        const std::string id = remote->CreatePurchaseRequest(args);
        const auto request = NewRequest(id, Type::Purchase, definition, price);
        request->Quantity = quantity;
        CreateProcessingRequest(request);
        return id;
    });
}

Task<std::string> OrvexMarketplaceService::CreatePurchaseRequestBySale(
    const std::shared_ptr<OrvexMarketplaceOpenRequest>& saleRequest) {
    if (!saleRequest) throw ArgumentNullException("saleRequest");
    return OrvexPlayerApi::Instance().Async([=, this] {
        if (saleRequest->IsPurchaseRequest()) {
            throw MarketplaceException("Expect sale request, actual is purchase request");
        }
        CreatePurchaseBySaleArgs args;
        args.set_saleid(saleRequest->RequestId);
        const Lock order(ordering);
        const std::string id = remote->CreatePurchaseRequestBySale(args);
        const auto request = NewRequest(id, Type::Purchase, saleRequest->Definition, saleRequest->Price);
        request->Quantity = 1;
        request->BySaleRequestId = saleRequest->RequestId;
        CreateProcessingRequest(request);
        return id;
    });
}

Task<> OrvexMarketplaceService::CancelRequest(const std::string& requestId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const std::shared_ptr<OrvexMarketplaceOpenRequest> open = FindOpenRequest(requestId);
        if (!open) throw MarketplaceException("OpenRequest with id " + requestId + " not found");
        CancelRequestArgs args;
        args.set_id(requestId);
        const Lock order(ordering);
        remote->CancelRequest(args);
        const auto request = NewRequest(requestId, open->Type, open->Definition, open->Price);
        request->ItemProperties = open->ItemProperties;
        request->Quantity = open->Quantity.load();
        request->State = OrvexMarketplaceProcessingRequest::ProcessingState::Cancelling;
        CreateProcessingRequest(request);
    });
}

void OrvexMarketplaceService::OnPlayerRequestOpened(
    const std::shared_ptr<OrvexMarketplaceOpenRequest>& request) {
    request->Creator = OrvexPlayerService::Instance()->Player;
    {
        const Lock order(ordering);
        const Lock lock(mutex);
        processingRequests.erase(request->RequestId);
        if (!openRequests.emplace(request->RequestId, request).second) {
            throw DuplicateKeyException("Request " + request->RequestId + " is open already");
        }
    }
    PlayerRequestOpenedEvent.Invoke({request});
}

void OrvexMarketplaceService::OnPlayerRequestClosed(
    const std::shared_ptr<OrvexMarketplaceClosedRequest>& request,
    const std::shared_ptr<OrvexInventoryItem>& item) {
    request->Creator = OrvexPlayerService::Instance()->Player;
    {
        const Lock order(ordering);
        InventoryOps ops = OrvexInventoryService::Instance()->CreateInventoryOps();
        const int32_t currencyId = Settings()->CurrencyId;
        if (request->Reason == Reason::SuccessTransaction && request->IsSaleRequest()) {
            ops.AddAmount(currencyId, request->Price);
        } else if (request->Reason == Reason::SuccessTransaction) {
            ops.Add(item);
            ops.RemoveAmount(currencyId, request->Price);
        } else if (request->Reason == Reason::Cancelled && request->IsSaleRequest()) {
            ops.Add(item);
        }
        ops.Apply();

        const Lock lock(mutex);
        // Whether nothing is left of it.
        const auto settle = [&](OrvexMarketplaceRequest& known) {
            return (known.Quantity -= request->Quantity) <= 0;
        };
        const auto open = openRequests.find(request->RequestId);
        const auto processing = processingRequests.find(request->RequestId);
        if (open != openRequests.end()) {
            if (processing != processingRequests.end()) processingRequests.erase(processing);
            if (settle(*open->second)) openRequests.erase(open);
        } else if (processing != processingRequests.end() && settle(*processing->second)) {
            processingRequests.erase(processing);
        }
    }
    PlayerRequestClosedEvent.Invoke({request, item});
}

template <class Request, class Filter>
std::vector<std::shared_ptr<Request>> OrvexMarketplaceService::Newest(const Cache<Request>& cache,
                                                                      const Filter& filter) const {
    std::vector<std::shared_ptr<Request>> found;
    for (const auto& [id, request] : cache) {
        if (filter(*request)) found.push_back(request);
    }
    std::stable_sort(found.begin(), found.end(),
                     [](const auto& a, const auto& b) { return a->CreateDate > b->CreateDate; });
    return found;
}

template <class Request>
std::shared_ptr<Request> OrvexMarketplaceService::FindPurchase(const Cache<Request>& cache,
                                                               int32_t itemDefinitionId) const {
    for (const auto& [id, request] : cache) {
        if (request->IsPurchaseRequest() && request->ItemDefinitionId == itemDefinitionId) return request;
    }
    return nullptr;
}

OrvexMarketplaceService::ProcessingRequests OrvexMarketplaceService::GetProcessingRequests() const {
    const Lock lock(mutex);
    return Newest(processingRequests, all);
}

OrvexMarketplaceService::ProcessingRequests OrvexMarketplaceService::GetProcessingRequests(Type type) const {
    const Lock lock(mutex);
    return Newest(processingRequests, [type](const auto& request) { return request.Type == type; });
}

OrvexMarketplaceService::OpenRequests OrvexMarketplaceService::GetOpenRequests() const {
    const Lock lock(mutex);
    return Newest(openRequests, all);
}

OrvexMarketplaceService::OpenRequests OrvexMarketplaceService::GetOpenRequests(Type type) const {
    const Lock lock(mutex);
    return Newest(openRequests, [type](const auto& request) { return request.Type == type; });
}

OrvexMarketplaceService::OpenRequests OrvexMarketplaceService::GetOpenSaleRequests(
    int32_t itemDefinitionId) const {
    const Lock lock(mutex);
    return Newest(openRequests, [itemDefinitionId](const auto& request) {
        return request.IsSaleRequest() && request.ItemDefinitionId == itemDefinitionId;
    });
}

std::shared_ptr<OrvexMarketplaceProcessingRequest> OrvexMarketplaceService::GetProcessingPurchaseRequest(
    int32_t itemDefinitionId) const {
    const Lock lock(mutex);
    return FindPurchase(processingRequests, itemDefinitionId);
}

std::shared_ptr<OrvexMarketplaceOpenRequest> OrvexMarketplaceService::GetOpenPurchaseRequest(
    int32_t itemDefinitionId) const {
    const Lock lock(mutex);
    return FindPurchase(openRequests, itemDefinitionId);
}

std::shared_ptr<OrvexMarketplaceOpenRequest> OrvexMarketplaceService::FindOpenRequest(
    const std::string& requestId) const {
    const Lock lock(mutex);
    const auto found = openRequests.find(requestId);
    return found == openRequests.end() ? nullptr : found->second;
}

bool OrvexMarketplaceService::IsOpenRequestExists(const std::string& requestId) const {
    return FindOpenRequest(requestId) != nullptr;
}

std::shared_ptr<OrvexMarketplaceOpenRequest> OrvexMarketplaceService::GetOpenRequest(
    const std::string& requestId) const {
    if (std::shared_ptr<OrvexMarketplaceOpenRequest> request = FindOpenRequest(requestId)) return request;
    throw MarketplaceException("Open request with id " + requestId + " not found");
}

Task<int32_t> OrvexMarketplaceService::GetClosedRequestsCount(Type type, Reason reason) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        return remote->GetPlayerClosedRequestsCount(FilterBy<GetClosedRequestsCountArgs>(type, reason));
    });
}

Task<OrvexMarketplaceService::ClosedRequests> OrvexMarketplaceService::GetClosedRequestsAsync(Type type,
                                                                                              Reason reason,
                                                                                              int32_t page,
                                                                                              int32_t size) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        auto args = FilterBy<GetClosedRequestsArgs>(type, reason);
        args.set_page(page);
        args.set_size(size);
        return MarketplaceClosedRequestMapper().ToOriginalList(remote->GetPlayerClosedRequests(args));
    });
}

Task<OrvexMarketplaceService::OpenRequests> OrvexMarketplaceService::GetTradeOpenSaleRequestsAsync(
    int32_t itemDefinitionId, int32_t page, int32_t size) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const auto args = PageOf<GetTradeOpenSaleRequestsArgs>(itemDefinitionId, page, size);
        return MarketplaceOpenRequestMapper().ToOriginalList(remote->GetTradeOpenSaleRequests(args));
    });
}

Task<OrvexMarketplaceService::OpenRequests> OrvexMarketplaceService::GetTradeOpenPurchaseRequestsAsync(
    int32_t itemDefinitionId, int32_t page, int32_t size) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const auto args = PageOf<GetTradeOpenPurchaseRequestsArgs>(itemDefinitionId, page, size);
        return MarketplaceOpenRequestMapper().ToOriginalList(remote->GetTradeOpenPurchaseRequests(args));
    });
}

Task<OrvexMarketplaceService::Trades> OrvexMarketplaceService::GetTradesAsync(
    const std::vector<int32_t>& itemDefinitionIds) {
    return OrvexPlayerApi::Instance().Async([=, this] { return GetTrades(itemDefinitionIds); });
}

OrvexMarketplaceService::Trades OrvexMarketplaceService::GetTrades(
    const std::vector<int32_t>& itemDefinitionIds) {
    GetTradesArgs args;
    args.mutable_itemdefinitionids()->Add(itemDefinitionIds.begin(), itemDefinitionIds.end());
    Trades trades = MarketplaceTradeMapper().ToOriginalList(remote->GetTrades(args));
    std::map<int32_t, int> found;
    for (const auto& trade : trades) ++found[trade->ItemDefinitionId];
    for (const int32_t id : itemDefinitionIds) {
        if (found[id]-- <= 0) trades.push_back(GetEmptyTrade(id));
    }
    return trades;
}

Task<std::shared_ptr<OrvexMarketplaceTrade>> OrvexMarketplaceService::GetTradeAsync(
    int32_t itemDefinitionId) {
    return OrvexPlayerApi::Instance().Async([=, this] { return GetTrade(itemDefinitionId); });
}

std::shared_ptr<OrvexMarketplaceTrade> OrvexMarketplaceService::GetTrade(int32_t itemDefinitionId) {
    GetTradeArgs args;
    args.set_id(itemDefinitionId);
    const std::optional<Trade> trade = remote->GetTrade(args);
    return trade ? MarketplaceTradeMapper().ToOriginal(*trade) : GetEmptyTrade(itemDefinitionId);
}

Task<> OrvexMarketplaceService::SubscribeToTrades() {
    return OrvexPlayerApi::Instance().Subscribe(TradesTopic);
}
Task<> OrvexMarketplaceService::UnsubscribeFromTrades() {
    return OrvexPlayerApi::Instance().Unsubscribe(TradesTopic);
}

Task<> OrvexMarketplaceService::SubscribeToTrade(int32_t tradeId) {
    return OrvexPlayerApi::Instance().Subscribe(TradeTopic + std::to_string(tradeId));
}

Task<> OrvexMarketplaceService::UnsubscribeFromTrade(int32_t tradeId) {
    return OrvexPlayerApi::Instance().Unsubscribe(TradeTopic + std::to_string(tradeId));
}

}  // namespace game
