#include "market/marketplace_tab_controller.h"

#include "market/market_test.h"

namespace game {
namespace {

using MarketplaceTest = MarketTest;

TEST_F(MarketplaceTest, OneTabIsOpenAtATimeAndAClosedMarketSaysSo) {
    const Ref<MarketplaceTabController> screen =
        Make<MarketplaceTabController>("UI/Market/MarketplaceTabController");
    screen->Open();
    const auto open = [] {
        return std::string(TradesTabController::Instance()->IsOpen() ? "trades " : "") +
               (OpenRequestsTabController::Instance()->IsOpen() ? "requests " : "") +
               (ClosedRequestsTabController::Instance()->IsOpen() ? "history " : "");
    };
    EXPECT_EQ(open(), "trades ");
    const auto press = [&](const char* name) { Find(name)->Find<Button>()->Clicked(); };
    press("HistoryButton");
    EXPECT_EQ(open(), "history ");
    press("RequestsButton");
    EXPECT_EQ(open(), "requests ");
    screen->Close();
    EXPECT_EQ(open(), "");

    isEnabled = false;
    market->Load();
    screen->Open();
    EXPECT_EQ(open(), "");
    EXPECT_TRUE(Find("Closed")->IsActive());
    EXPECT_FALSE(Find("HistoryButton")->IsActive());
    screen->Close();
    isEnabled = true;
    market->Load();
    screen->Open();
    EXPECT_EQ(open(), "trades ");
    EXPECT_FALSE(Find("Closed")->IsActive());
    EXPECT_TRUE(Find("HistoryButton")->IsActive());
}

}  // namespace
}  // namespace game
