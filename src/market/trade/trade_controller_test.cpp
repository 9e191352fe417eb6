/*
 * Runs the trade screen against a scripted back end. The fixture answers page requests from the
 * sales vector and gives a trade of the item Skin; tests fill the vector, open the screen and step
 * the loop until the list has what they wait for. Pushed events stand for what other players do
 * meanwhile. The tests cover where new sales go, paging of the player's own sales, late answers
 * and which items can be sold.
 */
#include "market/trade/trade_controller.h"

#include "core/backend/test_answers.h"
#include "engine/objects/scene.h"
#include "market/market_test.h"
#include "market/trade/trade_log_view.h"
#include "market/trade/trade_sales_scroll_view.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

namespace proto = schema::marketplace;

class TradeControllerTest : public MarketTest {
protected:
    TradeControllerTest() {
        // Cuts a page out of sales: page 1 of size 10 gives indices 10 to 19, and a page past the
        // end is empty. The vector is read when the request comes, so a test can fill it after
        // construction.
        backEnd.Answer(&MarketplaceRemoteService::GetTradeOpenSaleRequests,
                       [this](const proto::GetTradeOpenSaleRequestsArgs& args) {
                           std::vector<proto::OpenRequest> page;
                           for (int i = args.page() * args.size();
                                i < int(sales.size()) && int(page.size()) < args.size(); ++i)
                               page.push_back(sales[i]);
                           return page;
                       });
        trade->ItemDefinitionId = Skin;
        trade->Definition = service->GetInventoryItemDefinition(Skin);
        screen = Make<TradeController>("UI/Market/Trade");
        list = Find("Sales")->Find<TradeSalesScrollView>();
    }
    void Open(const TradeRef& shown) {
        screen->Open(shown);
        // There is no connection over which to follow the trade, which is nothing to tell the player.
        EXPECT_TRUE(StepUntilAnswered([] { return Scenes::FindComponents<Dialog>().empty(); }));
    }
    // The ids of all that are loaded.
    std::string Loaded() const {
        std::string text;
        for (const OpenRequestRef& sale : list->Content()) text += sale->RequestId + " ";
        return text;
    }
    // Sends the event and steps one frame, so that the screen has handled it before the test looks
    // at the list.
    void PushOpened(const proto::OpenRequest& sale) {
        proto::OnTradeRequestOpenedEvent event;
        *event.mutable_request() = sale;
        backEnd.Push(&MarketplaceRemoteEventListener::OnTradeRequestOpened, event);
        Loop::Step(0.016f);
    }

    std::vector<proto::OpenRequest> sales;
    const TradeRef trade = std::make_shared<OrvexMarketplaceTrade>();
    Ref<TradeController> screen;
    Ref<TradeSalesScrollView> list;
};

TEST_F(TradeControllerTest, NewSalesGoWhereTheirPriceBelongs) {
    // Prices run from 10 to 49 in steps of 1, so the id i costs 10 + i and the 20 sales loaded
    // below are the cheapest ones.
    for (int i = 0; i < 40; ++i) sales.push_back(Sale(std::to_string(i), float(10 + i)));
    Open(trade);
    ASSERT_TRUE(StepUntilAnswered([&] { return list->Content().size() == 20; }));
    PushOpened(Sale("low", 3));
    PushOpened(Sale("equal", 12));
    // The same id again: AddSaleRequest finds it among the loaded sales and drops it.
    PushOpened(Sale("equal", 12));
    // A later page will bring it.
    PushOpened(Sale("high", 70));
    EXPECT_THAT(Loaded(), testing::StartsWith("low 0 1 equal 2 3 "));
    EXPECT_THAT(Loaded(), testing::EndsWith(" 18 19 "));

    // One that is sold stays and says so.
    proto::OnTradeRequestClosedEvent event;
    event.mutable_request()->set_originid("low");
    event.mutable_request()->set_type(proto::SALE_REQUEST);
    event.mutable_request()->set_itemdefinitionid(Skin);
    event.mutable_request()->set_reason(proto::SUCCESS_TRANSACTION);
    event.mutable_request()->mutable_creator()->set_id("her");
    backEnd.Push(&MarketplaceRemoteEventListener::OnTradeRequestClosed, event);
    Loop::Step(0.016f);
    ASSERT_TRUE(Object::FindByName("Ended"));
    EXPECT_EQ(Object::FindByName("Ended")->Find<Text>()->GetText(), "Sold");
    // The 20 loaded at first, plus "low" and one "equal". The sold one still counts, and "high"
    // was left out because the list isn't fully loaded.
    EXPECT_EQ(list->Content().size(), 22u);

    // The log tells who has bought, also when nobody says from whom.
    event.mutable_request()->set_originid("order");
    // The event is reused as a purchase, which reaches the log but not the list of sales.
    event.mutable_request()->set_type(proto::PURCHASE_REQUEST);
    event.mutable_request()->mutable_creator()->set_name("Eve");
    backEnd.Push(&MarketplaceRemoteEventListener::OnTradeRequestClosed, event);
    Loop::Step(0.016f);
    const Ref<TradeLogView> newest = Scenes::FindComponents<TradeLogView>().back();
    EXPECT_THAT(newest->GetObject().FindInChildren<Text>()->GetText(), testing::HasSubstr("Eve"));
}

TEST_F(TradeControllerTest, OwnSalesComeInPagesToo) {
    for (int i = 0; i < 10; ++i) {
        proto::OnPlayerRequestOpenedEvent event;
        *event.mutable_request() = Sale("own" + std::to_string(i), 5, "me");
        backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestOpened, event);
    }
    sales.push_back(Sale("hers", 4));
    Open(trade);
    // The toggle is still off, so the list shows what the back end answers and none of the
    // player's own sales.
    ASSERT_TRUE(StepUntilAnswered([&] { return Loaded() == "hers "; }));
    Press("OnlyMine");
    ASSERT_TRUE(StepUntilAnswered([&] { return list->Content().size() == 10; }));
    // Scrolls to and fro to have the list ask for more. Page 1 of ten own sales begins at 10, the
    // end, so it is empty and nothing is shown twice.
    Swipe({800, 300}, {800, 600});
    Swipe({800, 600}, {800, 300});
    EXPECT_EQ(list->Content().size(), 10u);
    // The cheapest so far, but by someone else; with the toggle on it must not get in.
    PushOpened(Sale("another", 1));
    EXPECT_EQ(list->Content().size(), 10u);
}

TEST_F(TradeControllerTest, AnswersOfAnEarlierTradeNeverFillALaterOne) {
    // Shared and captured by value, so the flag outlives the test body for as long as the answer
    // still waits on it.
    const auto mayAnswer = std::make_shared<std::atomic<bool>>(false);
    backEnd.Answer(&MarketplaceRemoteService::GetTradeOpenSaleRequests,
                   [=](const proto::GetTradeOpenSaleRequestsArgs& args) {
                       if (args.id() == Skin) {
                           while (!*mayAnswer) std::this_thread::yield();
                       }
                       return std::vector{Sale(std::to_string(args.id()), 5)};
                   });
    const auto other = std::make_shared<OrvexMarketplaceTrade>(*trade);
    // Only the id differs. The definition is still that of Skin, so the lookup in Open succeeds.
    other->ItemDefinitionId = 44004;
    Open(trade);
    Open(other);
    ASSERT_TRUE(StepUntilAnswered([&] { return Loaded() == "44004 "; }));
    *mayAnswer = true;
    // The condition merely counts about a hundred frames, which gives the held answer of the first
    // trade time to arrive and do damage.
    StepUntilAnswered([&, frames = 0]() mutable { return ++frames > 100; });
    EXPECT_EQ(Loaded(), "44004 ");
}

TEST_F(TradeControllerTest, OnlyWhatIsThePlayersForGoodIsForSale) {
    Open(trade);
    EXPECT_TRUE(Find("Sell")->Find<Button>()->IsInteractable());
    // With these marked as temporary, FindItemToSell finds nothing to offer.
    for (const int item : {1, 2, 3})
        service->GetInventoryItem(item)->ItemProperties->Change("temporary", true);
    // The button's state is worked out on opening and on request events, not when an item's
    // properties change, so the screen is opened anew.
    screen->Close();
    Open(trade);
    EXPECT_FALSE(Find("Sell")->Find<Button>()->IsInteractable());
}

}  // namespace
}  // namespace game
