#include "localbackend/marketplace.h"

#include <cmath>

#include "backend/rpc/remote/marketplace_remote_event_listener.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/limits.h"
#include "localbackend/players.h"

namespace game {

using namespace schema::marketplace;

namespace {

// The seller pays this share of the price.
constexpr float commission = 0.05f;
constexpr float minCommission = 0.01f;
constexpr float maxPrice = 1000000;

using Events = MarketplaceRemoteEventListener;

float ToHundredths(float price) {
    return float(std::nearbyint(double(price) * 100) / 100);
}

// What the seller sees before they offer something, to the last digit.
float WithoutCommission(float price) {
    return ToHundredths(price - std::max(ToHundredths(commission * price), minCommission));
}

void CheckPrice(float price) {
    // Not a number fails as well.
    if (!(WithoutCommission(price) > 0 && price < maxPrice)) throw WrongRequestPriceRpcException();
}

std::string TopicOf(int32_t definition) {
    return "marketplace_trade_" + std::to_string(definition);
}

}  // namespace

Marketplace::Marketplace(BackEnd& backEnd, Inventory& inventory)
    : backEnd(backEnd), data(backEnd.Data()), inventory(inventory) {
    MakeTables();
    AddQueries();
    using Remote = MarketplaceRemoteService;
    backEnd.ForPlayers(&Remote::CreateSaleRequest,
                       [this](PlayerId player, const CreateSaleRequestArgs& args) {
                           return CreateSale(player, args.itemid(), args.price());
                       });
    backEnd.ForPlayers(
        &Remote::CreatePurchaseRequest, [this](PlayerId player, const CreatePurchaseRequestArgs& args) {
            return CreatePurchase(player, args.itemdefinitionid(), args.price(), args.quantity());
        });
    backEnd.ForPlayers(&Remote::CreatePurchaseRequestBySale,
                       [this](PlayerId player, const CreatePurchaseBySaleArgs& args) {
                           return BuySale(player, args.saleid());
                       });
    backEnd.ForPlayers(&Remote::CancelRequest,
                       [this](PlayerId player, const CancelRequestArgs& args) { Cancel(player, args.id()); });
}

// Types and reasons are the schema's numbers: a request of type 1 is a sale, one of type 2 a purchase.
void Marketplace::MakeTables() {
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS request (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        player INTEGER NOT NULL REFERENCES player,
        type INTEGER NOT NULL,
        definition INTEGER NOT NULL,
        price REAL NOT NULL,
        quantity INTEGER NOT NULL,
        date INTEGER NOT NULL,
        properties BLOB NOT NULL))");
    data.Run("CREATE INDEX IF NOT EXISTS request_definition ON request (definition, type, price)");
    data.Run("CREATE INDEX IF NOT EXISTS request_player ON request (player)");
    // Each is the message that its player was sent.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS closed_request (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        player INTEGER NOT NULL REFERENCES player,
        type INTEGER NOT NULL,
        definition INTEGER NOT NULL,
        reason INTEGER NOT NULL,
        message BLOB NOT NULL))");
    data.Run("CREATE INDEX IF NOT EXISTS closed_request_player ON closed_request (player)");
    data.Run("CREATE INDEX IF NOT EXISTS closed_request_definition ON closed_request (definition)");
}

void Marketplace::AddQueries() {
    using Remote = MarketplaceRemoteService;
    backEnd.ForPlayers(&Remote::GetMarketplaceSettings, [](PlayerId) {
        MarketplaceSettings settings;
        settings.set_commissionpercent(commission);
        settings.set_mincommission(minCommission);
        settings.set_currencyid(gold);
        settings.set_enabled(true);
        return settings;
    });
    // Here every request is opened or closed within the call that makes it.
    backEnd.ForPlayers(&Remote::GetPlayerProcessingRequests,
                       [](PlayerId) { return std::vector<ProcessingRequest>(); });
    backEnd.ForPlayers(&Remote::GetPlayerOpenRequests, [this](PlayerId player) {
        return ToMessages(Select(
            "SELECT * FROM request WHERE player = ? AND definition IN known_definition ORDER BY id DESC",
            player));
    });
    backEnd.ForPlayers(
        &Remote::GetTradeOpenSaleRequests, [this](PlayerId, const GetTradeOpenSaleRequestsArgs& args) {
            const Paging paging(args.page(), args.size());
            return ToMessages(Select(
                "SELECT * FROM request WHERE definition = ? AND type = 1 ORDER BY price, id LIMIT ? OFFSET ?",
                args.id(), paging.limit, paging.offset));
        });
    backEnd.ForPlayers(&Remote::GetTradeOpenPurchaseRequests,
                       [this](PlayerId, const GetTradeOpenPurchaseRequestsArgs& args) {
                           const Paging paging(args.page(), args.size());
                           return ToMessages(
                               Select("SELECT * FROM request WHERE definition = ? AND type = 2 ORDER BY "
                                      "price DESC, id LIMIT ? OFFSET ?",
                                      args.id(), paging.limit, paging.offset));
                       });
    backEnd.ForPlayers(
        &Remote::GetPlayerClosedRequests,
        [this](PlayerId player, const GetClosedRequestsArgs& args) { return ReadClosed(player, args); });
    backEnd.ForPlayers(&Remote::GetPlayerClosedRequestsCount,
                       [this](PlayerId player, const GetClosedRequestsCountArgs& args) {
                           return *data.Find<int32_t>(
                               "SELECT count(*) FROM closed_request WHERE player = ? AND ?2 IN (0, type) AND "
                               "?3 IN (0, reason) AND definition IN known_definition",
                               player, args.type(), args.reason());
                       });
    backEnd.ForPlayers(&Remote::GetTrade,
                       [this](PlayerId, const GetTradeArgs& args) { return ReadTrade(args.id()); });
    backEnd.ForPlayers(&Remote::GetTrades, [this](PlayerId, const GetTradesArgs& args) {
        std::vector<Trade> trades;
        std::set<int32_t> read;
        for (const int32_t definition : args.itemdefinitionids()) {
            if (!read.insert(definition).second) continue;
            if (std::optional<Trade> trade = ReadTrade(definition)) trades.push_back(std::move(*trade));
        }
        return trades;
    });
}

std::string Marketplace::CreateSale(PlayerId player, int32_t id, float price) {
    CheckPrice(price);
    const Inventory::Item item = inventory.Find(player, id);
    if (!inventory.FindDefinition(item.itemdefinitionid()).canbetraded()) throw CannotBeTradedRpcException();
    inventory.Take(player, id, 1);
    schema::inventory::InventoryItemProperties properties;
    CopyProperties(item, properties);
    Request sale{.player = player,
                 .type = SALE_REQUEST,
                 .definition = item.itemdefinitionid(),
                 .price = price,
                 .quantity = 1,
                 .properties = schema::Encode(properties)};
    Match(sale);
    return std::to_string(sale.id);
}

std::string Marketplace::CreatePurchase(PlayerId player, int32_t definition, float price, int32_t quantity) {
    CheckPrice(price);
    if (quantity < 1 || quantity > maxQuantity) throw WrongRequestQuantityRpcException();
    if (!inventory.FindDefinition(definition).canbetraded()) throw CannotBeTradedRpcException();
    if (!inventory.CanPay(player, gold, double(price) * quantity)) throw NotEnoughFundsRpcException();
    if (data.Find<int>("SELECT 1 FROM request WHERE player = ? AND definition = ? AND type = 2", player,
                       definition)) {
        throw DuplicatePurchaseRpcException();
    }
    Request purchase{.player = player,
                     .type = PURCHASE_REQUEST,
                     .definition = definition,
                     .price = price,
                     .quantity = quantity};
    Match(purchase);
    return std::to_string(purchase.id);
}

std::string Marketplace::BuySale(PlayerId player, const std::string& id) {
    std::optional<Request> sale = Find(id);
    if (!sale || sale->type != SALE_REQUEST) throw RequestNotFoundRpcException();
    if (sale->player == player) throw WrongRequestRpcException();
    if (!inventory.CanPay(player, gold, sale->price)) throw NotEnoughFundsRpcException();
    Request purchase{.player = player,
                     .type = PURCHASE_REQUEST,
                     .definition = sale->definition,
                     .price = sale->price,
                     .quantity = 1};
    Insert(purchase);
    Deal(*sale, purchase);
    PushTrade(sale->definition);
    return std::to_string(purchase.id);
}

void Marketplace::Cancel(PlayerId player, const std::string& id) {
    std::optional<Request> request = Find(id);
    if (!request || request->player != player) throw RequestNotFoundRpcException();
    Ending ending{.reason = CANCELLED, .price = request->price};
    Inventory::Item returned;
    if (request->type == SALE_REQUEST) {
        CopyProperties(ReadProperties(request->properties), returned);
        returned = inventory.Give(player, request->definition, 1, returned);
        ending.item = &returned;
    }
    Close(*request, ending);
    PushTrade(request->definition);
}

void Marketplace::Insert(Request& request) {
    request.date = BackEnd::Now();
    data.Run(
        "INSERT INTO request (player, type, definition, price, quantity, date, properties) VALUES (?, ?, ?, "
        "?, ?, ?, ?)",
        request.player, request.type, request.definition, request.price, request.quantity, request.date,
        Database::Blob{request.properties});
    request.id = data.LastId();
}

void Marketplace::Match(Request& request) {
    Insert(request);
    const bool isSale = request.type == SALE_REQUEST;
    std::vector<Request> fitting =
        isSale ? Select(
                     "SELECT * FROM request WHERE definition = ? AND type = 2 AND price >= ? AND player != ? "
                     "ORDER BY price DESC, id",
                     request.definition, request.price, request.player)
               : Select(
                     "SELECT * FROM request WHERE definition = ? AND type = 1 AND price <= ? AND player != ? "
                     "ORDER BY price, id LIMIT ?",
                     request.definition, request.price, request.player, request.quantity);
    for (Request& other : fitting) {
        if (request.quantity == 0) break;
        const bool isDone = isSale ? Deal(request, other) : Deal(other, request);
        // A buyer who can't pay has left.
        if (!isDone && !isSale) return PushTrade(request.definition);
    }
    if (request.quantity > 0) {
        OnPlayerRequestOpenedEvent own;
        *own.mutable_request() = ToMessage(request);
        backEnd.Push(request.player, &Events::OnPlayerRequestOpened, own);
        OnTradeRequestOpenedEvent all;
        *all.mutable_request() = own.request();
        backEnd.PushToTopic(TopicOf(request.definition), &Events::OnTradeRequestOpened, all);
    }
    PushTrade(request.definition);
}

bool Marketplace::Deal(Request& sale, Request& purchase) {
    const float price = sale.price;
    if (!inventory.CanPay(purchase.player, gold, price)) {
        Close(purchase, {.reason = NOT_ENOUGH_FUNDS, .price = price});
        return false;
    }
    const float received = WithoutCommission(price);
    inventory.Pay(purchase.player, gold, price);
    inventory.Earn(sale.player, gold, received);
    Inventory::Item item;
    CopyProperties(ReadProperties(sale.properties), item);
    item = inventory.Give(purchase.player, sale.definition, 1, item);
    // Each record has the properties of what changed hands.
    purchase.properties = sale.properties;
    Close(sale, {.price = received, .partner = &purchase});
    Close(purchase, {.price = price, .partner = &sale, .item = &item});
    purchase.properties.clear();
    return true;
}

void Marketplace::Close(Request& request, const Ending& ending) {
    const int32_t closed = ending.reason == SUCCESS_TRANSACTION ? 1 : request.quantity;
    request.quantity -= closed;
    data.Run("UPDATE request SET quantity = ? WHERE id = ?", request.quantity, request.id);
    data.Run("DELETE FROM request WHERE id = ? AND quantity = 0", request.id);

    ClosedRequest record;
    record.set_originid(std::to_string(request.id));
    *record.mutable_creator() = ReadPlayer(backEnd, request.player);
    record.set_itemdefinitionid(request.definition);
    record.set_price(ending.price);
    record.set_createdate(request.date);
    record.set_closedate(BackEnd::Now());
    record.set_type(request.type);
    if (ending.partner) {
        *record.mutable_partner() = ReadPlayer(backEnd, ending.partner->player);
        // The record is kept for longer than a status holds.
        record.mutable_partner()->clear_playerstatus();
        record.set_partnerrequestid(std::to_string(ending.partner->id));
    }
    record.set_reason(ending.reason);
    record.set_quantity(closed);
    CopyProperties(ReadProperties(request.properties), record);
    data.Run("INSERT INTO closed_request (player, type, definition, reason, message) VALUES (?, ?, ?, ?, ?)",
             request.player, request.type, request.definition, ending.reason,
             Database::Blob{schema::Encode(record)});
    record.set_id(std::to_string(data.LastId()));

    OnPlayerRequestClosedEvent own;
    *own.mutable_request() = record;
    if (ending.item) *own.mutable_item() = *ending.item;
    backEnd.Push(request.player, &Events::OnPlayerRequestClosed, own);
    OnTradeRequestClosedEvent all;
    *all.mutable_request() = record;
    backEnd.PushToTopic(TopicOf(request.definition), &Events::OnTradeRequestClosed, all);
}

void Marketplace::PushTrade(int32_t definition) {
    OnTradeUpdatedEvent event;
    *event.mutable_trade() = *ReadTrade(definition);
    backEnd.PushToTopic("marketplace_trades", &Events::OnTradeUpdated, event);
    backEnd.PushToTopic(TopicOf(definition), &Events::OnTradeUpdated, event);
}

template <class... Params>
std::vector<Marketplace::Request> Marketplace::Select(Sql sql, const Params&... params) {
    std::vector<Request> requests;
    for (const auto& [id, player, type, definition, price, quantity, date, properties] :
         data.All<int64_t, PlayerId, Type, int32_t, float, int32_t, int64_t, std::string>(sql, params...)) {
        requests.push_back({id, player, type, definition, price, quantity, date, properties});
    }
    return requests;
}

std::optional<Marketplace::Request> Marketplace::Find(const std::string& id) {
    std::vector<Request> found = Select("SELECT * FROM request WHERE id = ?", ParseId(id));
    if (found.empty()) return std::nullopt;
    return found[0];
}

OpenRequest Marketplace::ToMessage(const Request& request) {
    OpenRequest message;
    message.set_id(std::to_string(request.id));
    *message.mutable_creator() = ReadPlayer(backEnd, request.player);
    message.set_itemdefinitionid(request.definition);
    message.set_price(request.price);
    message.set_createdate(request.date);
    message.set_type(request.type);
    message.set_quantity(request.quantity);
    CopyProperties(ReadProperties(request.properties), message);
    return message;
}

std::vector<OpenRequest> Marketplace::ToMessages(const std::vector<Request>& requests) {
    std::vector<OpenRequest> messages;
    for (const Request& request : requests) messages.push_back(ToMessage(request));
    return messages;
}

std::vector<ClosedRequest> Marketplace::ReadClosed(PlayerId player, const GetClosedRequestsArgs& args) {
    const Paging paging(args.page(), args.size());
    std::vector<ClosedRequest> all;
    for (
        const auto& [id, message] : data.All<int64_t, std::string>(
            R"(SELECT id, message FROM closed_request WHERE player = ? AND ?2 IN (0, type) AND ?3 IN (0, reason)
                AND definition IN known_definition ORDER BY id DESC LIMIT ?4 OFFSET ?5)",
            player, args.type(), args.reason(), paging.limit, paging.offset)) {
        all.push_back(schema::Decode<ClosedRequest>(message));
        all.back().set_id(std::to_string(id));
    }
    return all;
}

std::optional<Trade> Marketplace::ReadTrade(int32_t definition) {
    if (!data.Find<int>("SELECT 1 FROM request WHERE definition = ?1 UNION ALL SELECT 1 FROM closed_request "
                        "WHERE definition = ?1",
                        definition)) {
        return std::nullopt;
    }
    const auto [sales, lowest] = *data.Find<int32_t, float>(
        "SELECT count(*), min(price) FROM request WHERE definition = ? AND type = 1", definition);
    const auto [purchases, highest] = *data.Find<int32_t, float>(
        "SELECT count(*), max(price) FROM request WHERE definition = ? AND type = 2", definition);
    Trade trade;
    trade.set_id(definition);
    trade.set_salescount(sales);
    trade.set_salesprice(lowest);
    trade.set_purchasescount(purchases);
    trade.set_purchasesprice(highest);
    return trade;
}

}  // namespace game
