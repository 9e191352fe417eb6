/*
 * Tests the marketplace service against a fake back end: the caches of the player's requests, what
 * a closed request does to the inventory, the waiting of events, and the queries for trades and
 * closed requests. The fixture gives the fake its answers, loads the market together with the
 * inventory and collects the events of both in one list. A test then calls the service, whose
 * tasks hand on a failure from Result(), or pushes an event through the listener as the back end
 * would. What came of it is compared as short texts of the caches and the inventory.
 */
#include "backend/services/marketplace/orvex_marketplace_service.h"

#include <future>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/remote/marketplace_remote_event_listener.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/marketplace_mapper.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

namespace proto = schema::marketplace;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = OrvexMarketplaceRequestType;
using Reason = OrvexMarketplaceClosingReason;

constexpr int Gold = 102;
// The two definitions that the fake back end knows. A test that needs an unknown one takes another
// number, such as 5.
constexpr int Skin = 30, Knife = 71;

// The player owns item 1 (a skin, two pieces) and 100 gold. They sell a skin ("sale", for 5) and want to buy
// five ("purchase", for 4); one purchase ("new") is being created.
class MarketplaceServiceTest : public ServiceTest {
protected:
    // Answers and listeners are set up before Load(), because loading already asks the back end.
    // TakeCalls() comes last and drops the calls made by loading, so a test that looks at the
    // calls doesn't find those.
    MarketplaceServiceTest() {
        const Ref<OrvexPlayerService> players = Add<OrvexPlayerService>();
        players->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        market = Add<OrvexMarketplaceService>();
        inventory = Add<OrvexInventoryService>();
        settings.set_enabled(true);
        settings.set_currencyid(Gold);
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions, [] {
            std::vector<schema::inventory::InventoryItemDefinition> definitions(2);
            definitions[0].set_id(Skin);
            definitions[1].set_id(Knife);
            return definitions;
        });
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions,
                       [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
        backEnd.Answer(&InventoryRemoteService::GetPlayerInventory, [] {
            schema::inventory::PlayerInventory owned;
            *owned.add_inventoryitems() = Item(1, 2);
            owned.add_currencies()->set_currencyid(Gold);
            owned.mutable_currencies(0)->set_value(100);
            return owned;
        });
        backEnd.Answer(&MarketplaceRemoteService::GetMarketplaceSettings, [this] { return settings; });
        backEnd.Answer(&MarketplaceRemoteService::GetPlayerOpenRequests, [] {
            return std::vector{Open("sale", proto::SALE_REQUEST, 1, 5),
                               Open("purchase", proto::PURCHASE_REQUEST, 5, 4)};
        });
        // This request has no quantity and no creation date, so it shows as "new*0" and comes
        // after requests that have a date.
        backEnd.Answer(&MarketplaceRemoteService::GetPlayerProcessingRequests, [] {
            std::vector<proto::ProcessingRequest> requests(1);
            requests[0].set_id("new");
            requests[0].set_itemdefinitionid(Knife);
            requests[0].set_type(proto::PURCHASE_REQUEST);
            requests[0].set_salerequestid("other");
            return requests;
        });
        // The listeners of both services write to the same list, so a test can check the order
        // across them, such as "items" before "new s1".
        market->NewProcessingRequestEvent.AddListener(
            [this](const auto& args) { heard.push_back("new " + args.Request->RequestId); });
        market->PlayerRequestOpenedEvent.AddListener(
            [this](const auto& args) { heard.push_back("opened " + args.Request->RequestId); });
        market->PlayerRequestClosedEvent.AddListener([this](const auto& args) {
            heard.push_back("closed " + args.Request->RequestId + (args.InventoryItem ? " with item" : ""));
        });
        inventory->CurrenciesUpdatedEvent.AddListener([this] { heard.push_back("currencies"); });
        inventory->InventoryItemsUpdatedEvent.AddListener([this] { heard.push_back("items"); });
        Load();
        market->BindEvents();
        backEnd.TakeCalls();
    }

    // Without the player's service, which has them already.
    void Load() {
        // The order matters: the market's PostLoad() runs last, when the inventory has finished
        // loading, and the requests end up with the inventory's own definitions. Tests call this
        // again to get back to the starting state.
        market->Load();
        inventory->Load();
        inventory->PostLoad();
        market->PostLoad();
    }

    static schema::inventory::InventoryItem Item(int id, int quantity = 1) {
        schema::inventory::InventoryItem item;
        item.set_id(id);
        item.set_itemdefinitionid(Skin);
        item.set_quantity(quantity);
        return item;
    }
    static proto::OpenRequest Open(const std::string& id, proto::MarketRequestType type, int quantity,
                                   float price) {
        proto::OpenRequest request;
        request.set_id(id);
        request.set_type(type);
        request.set_itemdefinitionid(Skin);
        request.set_quantity(quantity);
        request.set_price(price);
        // The quantity serves as the creation date too, so the order "newest first" can be read
        // from the texts: the purchase of 5 comes before the sale of 1.
        request.set_createdate(quantity);
        // Not the local player's id "me". The tests still expect IsLocal() for the player's own
        // requests, so the service must not take the creator from here.
        request.mutable_creator()->set_id("somebody");
        return request;
    }

    // "id*quantity" of each, processing | open.
    std::string Requests() const {
        // The two lists are read one after the other, not in one step. With empty caches the text
        // is "|"; after the fixture's load it is "new*0 | purchase*5 sale*1".
        std::string text;
        for (const auto& request : market->GetProcessingRequests()) {
            text += request->RequestId + "*" + std::to_string(request->Quantity) + " ";
        }
        text += "|";
        for (const auto& request : market->GetOpenRequests()) {
            text += " " + request->RequestId + "*" + std::to_string(request->Quantity);
        }
        return text;
    }
    // "id*quantity" of each, and the gold.
    std::string Owned() const {
        // At the start this gives "1*2 100": item 1 with two pieces, then 100 gold. The cast drops
        // any fraction of the amount.
        std::string text;
        for (const auto& item : inventory->GetInventoryItems()) {
            text += std::to_string(item->Id) + "*" + std::to_string(item->Quantity) + " ";
        }
        return text + std::to_string(int(inventory->GetCurrencyAmount(Gold)));
    }

    // The fake back end copies this at each request for the settings. A change therefore reaches
    // the market with its next load and not before.
    proto::MarketplaceSettings settings;
    Ref<OrvexMarketplaceService> market;
    Ref<OrvexInventoryService> inventory;
};

TEST_F(MarketplaceServiceTest, LoadsThePlayersRequests) {
    EXPECT_EQ(Requests(), "new*0 | purchase*5 sale*1");
    const auto sale = market->GetOpenRequest("sale");
    EXPECT_TRUE(sale->Creator->IsLocal());
    EXPECT_EQ(sale->Definition, inventory->GetInventoryItemDefinition(Skin));
    // These are shared pointers, so the lists must hold the very object that GetOpenRequest()
    // gave, not an equal one.
    EXPECT_THAT(market->GetOpenSaleRequests(Skin), ElementsAre(sale));
    EXPECT_THAT(market->GetOpenRequests(Type::Sale), ElementsAre(sale));
    EXPECT_EQ(market->GetOpenPurchaseRequest(Skin)->RequestId, "purchase");
    // The purchase of a knife is still processing, so it isn't found among the open ones.
    EXPECT_EQ(market->GetOpenPurchaseRequest(Knife), nullptr);
    EXPECT_EQ(market->GetProcessingPurchaseRequest(Knife)->BySaleRequestId, "");
    EXPECT_THROW(market->GetOpenRequest("new"), MarketplaceException);

    // Unloading empties both caches but keeps the settings, so IsEnabled() stays true between two
    // sessions.
    market->Unload();
    EXPECT_EQ(Requests(), "|");
    EXPECT_TRUE(market->IsEnabled());
    // When the market is disabled, loading stops after the settings: neither the open nor the
    // processing requests are asked for.
    settings.set_enabled(false);
    backEnd.TakeCalls();
    market->Load();
    market->PostLoad();
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("getMarketplaceSettings"));
    EXPECT_FALSE(market->IsEnabled());
    EXPECT_EQ(Requests(), "|");
}

TEST_F(MarketplaceServiceTest, ASaleTakesTheItemOutOfTheInventory) {
    backEnd.Answer(&MarketplaceRemoteService::CreateSaleRequest,
                   [](const proto::CreateSaleRequestArgs& args) {
                       // A negative price makes the fake fail, which shows that a refused sale
                       // leaves the inventory as it was and raises no event.
                       if (args.price() < 0) throw ConnectionFailedException();
                       return "s" + std::to_string(args.itemid());
                   });
    EXPECT_THROW(market->CreateSaleRequest(1, -1).Result(), ConnectionFailedException);
    EXPECT_EQ(Owned(), "1*2 100");
    EXPECT_EQ(market->CreateSaleRequest(1, 7).Result(), "s1");
    EXPECT_EQ(Owned(), "1*1 100");
    // The new sale is first because it is newer than "new", which has no date.
    const auto request = market->GetProcessingRequests()[0];
    EXPECT_EQ(request->RequestId, "s1");
    EXPECT_EQ(request->Price, 7);
    EXPECT_EQ(request->ItemProperties, inventory->GetInventoryItem(1)->ItemProperties);
    EXPECT_THAT(Heard(), ElementsAre("items", "new s1"));
    backEnd.TakeCalls();
    // The player doesn't own item 8. That is found out in the inventory, so no call goes out.
    EXPECT_THROW(market->CreateSaleRequest(8, 7).Result(), OrvexInventoryException);
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(MarketplaceServiceTest, PurchasesWaitToBeSettled) {
    // The id is the same for each call. The last purchase of this test therefore meets "p1" in the
    // cache and fails instead of replacing it.
    backEnd.Answer(&MarketplaceRemoteService::CreatePurchaseRequest,
                   [](const proto::CreatePurchaseRequestArgs&) { return std::string("p1"); });
    backEnd.Answer(&MarketplaceRemoteService::CreatePurchaseRequestBySale,
                   [](const proto::CreatePurchaseBySaleArgs& args) { return "by " + args.saleid(); });
    EXPECT_EQ(market->CreatePurchaseRequest(Skin, 3, 4).Result(), "p1");
    EXPECT_EQ(market->CreatePurchaseRequestBySale(market->GetOpenRequest("sale")).Result(), "by sale");
    // The three are "new" from loading, "p1" and "by sale".
    EXPECT_EQ(market->GetProcessingRequests(Type::Purchase).size(), 3u);
    // Buying by a request works for a sale only; a purchase passed here fails through the task.
    EXPECT_THROW(market->CreatePurchaseRequestBySale(market->GetOpenRequest("purchase")).Result(),
                 MarketplaceException);
    // There is no Result() here: a null request throws from the call itself, before there is a
    // task.
    EXPECT_THROW(market->CreatePurchaseRequestBySale(nullptr), ArgumentNullException);
    EXPECT_THROW(market->CreatePurchaseRequest(5, 3, 4).Result(), OrvexInventoryException);
    // Creating a purchase takes no gold: 100 is still there after both, as payment comes with the
    // closing.
    EXPECT_EQ(Owned(), "1*2 100");
    // The back end gave an id twice.
    EXPECT_THROW(market->CreatePurchaseRequest(Skin, 3, 4).Result(), DuplicateKeyException);
}

// Cancelling adds a processing entry under the same id and leaves the open one, so "sale" is in
// both caches for a while.
TEST_F(MarketplaceServiceTest, ACancelledRequestStaysOpenUntilItIsClosed) {
    market->CancelRequest("sale").Result();
    EXPECT_EQ(Requests(), "sale*1 new*0 | purchase*5 sale*1");
    EXPECT_EQ(market->GetProcessingRequests(Type::Sale)[0]->State,
              OrvexMarketplaceProcessingRequest::ProcessingState::Cancelling);
    backEnd.TakeCalls();
    // "new" is processing and not open, so it can't be cancelled, and the back end isn't asked.
    EXPECT_THROW(market->CancelRequest("new").Result(), MarketplaceException);
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(MarketplaceServiceTest, ClosedRequestsSettleTheInventoryAndTheCaches) {
    // Each case closes one request at a price of 10. The price counts once for the whole closing:
    // buying two pieces leaves 100 - 10 = 90 gold. The quantity is taken off the open request, so
    // 5 - 2 = 3 remain, and a request with nothing left goes away. An unknown id still settles the
    // gold. The closed event comes last, when the inventory is already up to date.
    struct {
        std::string id;
        proto::MarketRequestType type;
        proto::ClosingReason reason;
        int quantity;
        bool hasItem;
        std::string owned;
        std::string requests;
        std::vector<std::string> heard;
    } const cases[] = {
        {"purchase",
         proto::PURCHASE_REQUEST,
         proto::SUCCESS_TRANSACTION,
         2,
         true,
         "1*2 9*1 90",
         "new*0 | purchase*3 sale*1",
         {"currencies", "items", "closed purchase with item"}},
        {"sale",
         proto::SALE_REQUEST,
         proto::SUCCESS_TRANSACTION,
         1,
         false,
         "1*2 110",
         "new*0 | purchase*5",
         {"currencies", "closed sale"}},
        {"sale",
         proto::SALE_REQUEST,
         proto::CANCELLED,
         1,
         true,
         "1*2 9*1 100",
         "new*0 | purchase*5",
         {"items", "closed sale with item"}},
        {"purchase",
         proto::PURCHASE_REQUEST,
         proto::CANCELLED,
         5,
         false,
         "1*2 100",
         "new*0 | sale*1",
         {"closed purchase"}},
        {"new",
         proto::PURCHASE_REQUEST,
         proto::NOT_ENOUGH_FUNDS,
         1,
         false,
         "1*2 100",
         "| purchase*5 sale*1",
         {"closed new"}},
        {"unknown",
         proto::SALE_REQUEST,
         proto::SUCCESS_TRANSACTION,
         1,
         false,
         "1*2 110",
         "new*0 | purchase*5 sale*1",
         {"currencies", "closed unknown"}},
    };
    for (const auto& wanted : cases) {
        // Loading again replaces what the case before has changed, so each case starts from "1*2
        // 100" and the fixture's requests.
        Load();
        proto::OnPlayerRequestClosedEvent event;
        // A closed request has an id of its own; originid is the id under which the caches know
        // the request. The two differ here, so mixing them up would show.
        event.mutable_request()->set_id("record");
        event.mutable_request()->set_originid(wanted.id);
        event.mutable_request()->set_itemdefinitionid(Skin);
        event.mutable_request()->set_type(wanted.type);
        event.mutable_request()->set_reason(wanted.reason);
        event.mutable_request()->set_quantity(wanted.quantity);
        event.mutable_request()->set_price(10);
        if (wanted.hasItem) *event.mutable_item() = Item(9);
        backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestClosed, event);
        EXPECT_EQ(Owned(), wanted.owned) << wanted.id;
        EXPECT_EQ(Requests(), wanted.requests) << wanted.id;
        EXPECT_EQ(Heard(), wanted.heard) << wanted.id;
    }

    // A purchase without what was bought.
    Load();
    proto::OnPlayerRequestClosedEvent event;
    event.mutable_request()->set_originid("purchase");
    event.mutable_request()->set_itemdefinitionid(Skin);
    event.mutable_request()->set_type(proto::PURCHASE_REQUEST);
    event.mutable_request()->set_reason(proto::SUCCESS_TRANSACTION);
    // The missing item must be noticed before anything changes: a later check would already have
    // taken the gold or reduced the open request. The exception comes back through Push().
    EXPECT_THROW(backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestClosed, event),
                 ArgumentNullException);
    EXPECT_EQ(Owned() + " " + Requests(), "1*2 100 new*0 | purchase*5 sale*1");
    EXPECT_THAT(Heard(), IsEmpty());
}

// The back end may tell of a new request before it answers who asked for it. Meanwhile the screens go on.
TEST_F(MarketplaceServiceTest, AnEventThatOvertakesTheAnswerWaitsForIt) {
    // These two hold the sale in the middle of its call: "asked" tells that the back end has been
    // reached, "answer" lets it reply. A promise can be set once only, so this answer serves a
    // single sale.
    std::promise<void> asked, answer;
    backEnd.Answer(&MarketplaceRemoteService::CreateSaleRequest, [&](const auto&) {
        asked.set_value();
        answer.get_future().wait();
        return std::string("s1");
    });
    const Task<std::string> sale = market->CreateSaleRequest(1, 7);
    asked.get_future().wait();
    // The event is pushed from another task, since it blocks until the sale is in the cache; on
    // this thread it would never get to answer.set_value().
    const Task<> event = Task<>::Run([this] {
        proto::OnPlayerRequestOpenedEvent opened;
        *opened.mutable_request() = Open("s1", proto::SALE_REQUEST, 1, 7);
        backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestOpened, opened);
    });
    // Gives the event time to arrive and wait. The caches can be read meanwhile, because reading
    // them doesn't need the lock that the sale holds.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_EQ(Requests(), "new*0 | purchase*5 sale*1");
    EXPECT_FALSE(event.IsCompleted());
    answer.set_value();
    sale.Result();
    event.Result();
    // The event has moved "s1" from processing to open. Had it gone first, the sale would have
    // added a processing entry that nothing takes away.
    EXPECT_EQ(Requests(), "new*0 | purchase*5 s1*1 sale*1");
    EXPECT_TRUE(market->GetOpenRequest("s1")->Creator->IsLocal());
    EXPECT_THAT(Heard(), ElementsAre("items", "new s1", "opened s1"));
}

// Runs loading, events and reading at the same time. Which purchases are left at the end depends
// on timing, so only what must hold at any moment is checked.
TEST_F(MarketplaceServiceTest, TheScreensReadWhileTheSessionChanges) {
    std::atomic<bool> ended = false;
    const Task<> sessions = Task<>::Run([&] {
        for (int i = 0; i < 50; i++) {
            market->Unload();
            market->Load();
            market->PostLoad();
        }
        ended = true;
    });
    const Task<> purchases = Task<>::Run([&] {
        for (int i = 0; i < 50; i++) {
            proto::OnPlayerRequestOpenedEvent opened;
            *opened.mutable_request() = Open("p" + std::to_string(i), proto::PURCHASE_REQUEST, 1, 7);
            backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestOpened, opened);
        }
    });
    while (!ended) {
        for (const auto& request : market->GetOpenRequests()) EXPECT_GT(request->Quantity, 0);
        market->GetProcessingPurchaseRequest(Skin);
        // Holds even between Unload() and Load(), because unloading keeps the settings.
        EXPECT_TRUE(market->IsEnabled());
    }
    // The loop ends with the sessions, while purchases may still be running. Both tasks use this
    // test's locals and fixture, so they have to finish first; Result() also brings out their
    // failures.
    sessions.Result();
    purchases.Result();
}

TEST_F(MarketplaceServiceTest, WhatNobodyTradesHasAnEmptyTrade) {
    // The answer is the knife's trade whatever was asked for, so the service has to fill in the
    // rest.
    backEnd.Answer(&MarketplaceRemoteService::GetTrades, [](const proto::GetTradesArgs&) {
        std::vector<proto::Trade> trades(1);
        trades[0].set_id(Knife);
        trades[0].set_salescount(2);
        return trades;
    });
    const auto text = [](const OrvexMarketplaceService::Trades& trades) {
        std::string text;
        for (const auto& trade : trades) {
            text += std::to_string(trade->Definition->Id) + "*" + std::to_string(trade->SalesCount) + " ";
        }
        return text;
    };
    // The skin was asked for first but comes last, as its trade is an empty one.
    EXPECT_EQ(text(market->GetTrades({Skin, Knife})), "71*2 30*0 ");
    // An id asked for twice gives two trades: the first is the back end's, the second finds none
    // left and is empty.
    EXPECT_EQ(text(market->GetTradesAsync({Knife, Knife}).Result()), "71*2 71*0 ");
    // The fake answers with the knife's trade here too, so simply taking the first of its answer
    // would give the wrong item.
    EXPECT_EQ(market->GetTradeAsync(Skin).Result()->ItemDefinitionId, Skin);
}

TEST_F(MarketplaceServiceTest, AsksForClosedRequestsByTypeAndReason) {
    proto::GetClosedRequestsArgs asked;
    backEnd.Answer(&MarketplaceRemoteService::GetPlayerClosedRequests,
                   [&](const proto::GetClosedRequestsArgs& args) {
                       asked = args;
                       std::vector<proto::ClosedRequest> requests(1);
                       requests[0].set_id("record");
                       requests[0].set_originid("sale");
                       requests[0].set_itemdefinitionid(Skin);
                       requests[0].set_type(proto::SALE_REQUEST);
                       requests[0].set_reason(proto::CANCELLED);
                       return requests;
                   });
    // The overload without type and reason asks for both as None, which must reach the back end as
    // "no filter".
    const auto closed = market->GetClosedRequestsAsync(2, 10).Result().at(0);
    EXPECT_EQ(asked.type(), proto::NONE_TYPE);
    EXPECT_EQ(asked.reason(), proto::NONE_REASON);
    // Checks both numbers at once: page 2 and size 10 give 2 * 100 + 10 = 210. Swapped, they would
    // give 1002.
    EXPECT_EQ(asked.page() * 100 + asked.size(), 210);
    EXPECT_EQ(closed->Id + " " + closed->RequestId, "record sale");
    EXPECT_EQ(closed->Reason, Reason::Cancelled);
    EXPECT_EQ(closed->Partner, nullptr);
    market->GetClosedRequestsAsync(Type::Sale, Reason::NotEnoughFunds, 0, 1).Result();
    EXPECT_EQ(asked.type(), proto::SALE_REQUEST);
    EXPECT_EQ(asked.reason(), proto::NOT_ENOUGH_FUNDS);

    EXPECT_THROW(MarketplaceRequestTypeMapper::ToOriginal(proto::NONE_TYPE), ArgumentOutOfRangeException);
    // The mapper refuses None, although the query above sends NONE_REASON. The service therefore
    // has to handle a missing filter before it gets to the mapper.
    EXPECT_THROW(MarketplaceClosingReasonMapper::ToProto(Reason::None), ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace game
