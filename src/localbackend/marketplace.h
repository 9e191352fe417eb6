#pragma once

#include "backend/schema/marketplace_message.pb.h"
#include "localbackend/inventory.h"

namespace game {

// The marketplace: players offer single items and ask for others, for gold. A request that fits one on the
// other side is settled at once in Deal. Buyers pay when they get something, and pay what the seller asked for.
// Purchases aren't idempotent: a call that comes again is a new one. Clients send each call once, and after a
// lost answer tell the player to look before they pay again.
class Marketplace {
public:
    // Adds the marketplace's methods to the back end.
    Marketplace(BackEnd& backEnd, Inventory& inventory);

    // CreateSale, CreatePurchase and BuySale return the id of the request.
    std::string CreateSale(PlayerId player, int32_t item, float price);
    std::string CreatePurchase(PlayerId player, int32_t definition, float price, int32_t quantity);
    std::string BuySale(PlayerId player, const std::string& sale);

private:
    using Type = schema::marketplace::MarketRequestType;
    using Reason = schema::marketplace::ClosingReason;
    using ClosedRequest = schema::marketplace::ClosedRequest;

    struct Request {
        int64_t id = 0;
        PlayerId player = 0;
        Type type = schema::marketplace::NONE_TYPE;
        int32_t definition = 0;
        float price = 0;
        int32_t quantity = 0;
        int64_t date = 0;
        // The properties of the offered item.
        std::string properties = {};
    };
    // What came of a request, or of a part of it.
    struct Ending {
        Reason reason = schema::marketplace::SUCCESS_TRANSACTION;
        // What the seller gets or the buyer pays.
        float price = 0;
        const Request* partner = nullptr;
        const Inventory::Item* item = nullptr;
    };

    void MakeTables();
    void AddQueries();

    void Cancel(PlayerId player, const std::string& request);

    void Insert(Request& request);
    // Settles the new request as far as others fit it, and lists what is left of it.
    void Match(Request& request);
    // False when the buyer can't pay; their request is closed then.
    bool Deal(Request& sale, Request& purchase);
    // Takes one piece off the request, or all of it when it ended without a deal.
    void Close(Request& request, const Ending& ending);
    void PushTrade(int32_t definition);

    template <class... Params>
    std::vector<Request> Select(Sql sql, const Params&... params);
    std::optional<Request> Find(const std::string& id);
    schema::marketplace::OpenRequest ToMessage(const Request& request);
    std::vector<schema::marketplace::OpenRequest> ToMessages(const std::vector<Request>& requests);
    std::vector<ClosedRequest> ReadClosed(PlayerId player,
                                          const schema::marketplace::GetClosedRequestsArgs& args);
    std::optional<schema::marketplace::Trade> ReadTrade(int32_t definition);

    BackEnd& backEnd;
    Database& data;
    Inventory& inventory;
};

}  // namespace game
