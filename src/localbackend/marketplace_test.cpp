#include "backend/services/marketplace/orvex_marketplace_service.h"

#include <filesystem>

#include "backend/rpc/rpc_error.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "localbackend/database.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

using Type = OrvexMarketplaceRequestType;
using Reason = OrvexMarketplaceClosingReason;

constexpr int32_t gold = 102;
// A weapon that every player begins with.
constexpr int32_t skin = 44003;

OrvexMarketplaceService& Market() {
    return *OrvexMarketplaceService::Instance();
}

struct Trader : TestPlayer {
    using TestPlayer::TestPlayer;
    int Count(int32_t definition) {
        return Ask([&] {
            int count = 0;
            for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems())
                count += item->Definition->Id == definition;
            return count;
        });
    }
    float Gold() {
        return Ask([] { return OrvexInventoryService::Instance()->GetCurrencyAmount(gold); });
    }
    std::string Sell(float price) {
        return Do([&] {
            for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems()) {
                if (item->Definition->Id == skin) return Market().CreateSaleRequest(item->Id, price);
            }
            throw KeyNotFoundException("skin");
        });
    }
    std::string Ask(int quantity, float price) {
        return Do([&] { return Market().CreatePurchaseRequest(skin, price, quantity); });
    }
    using TestPlayer::Ask;
    bool WaitForRequests(size_t open) {
        return WaitUntil([&] {
            return Market().GetProcessingRequests().empty() && Market().GetOpenRequests().size() == open;
        });
    }
};

class LocalMarketplaceTest : public testing::Test {
protected:
    void TearDown() override {
        EXPECT_THAT(alice.Errors(), testing::IsEmpty());
        EXPECT_THAT(bob.Errors(), testing::IsEmpty());
    }

    const BackgroundBackEnd backEnd{TestBackEnd()};
    Trader alice{backEnd.Port(), "alice"}, bob{backEnd.Port(), "bob"};
};

TEST_F(LocalMarketplaceTest, AListedItemIsBought) {
    alice.Sell(20);
    ASSERT_TRUE(alice.WaitForRequests(1));
    EXPECT_EQ(alice.Count(skin), 0);
    const auto sales = bob.Do([] { return Market().GetTradeOpenSaleRequestsAsync(skin, 0, 10); });
    ASSERT_EQ(sales.size(), 1u);
    EXPECT_EQ(sales[0]->Price, 20);
    bob.Do([&] { return Market().CreatePurchaseRequestBySale(sales[0]); });
    ASSERT_TRUE(bob.WaitForRequests(0));
    ASSERT_TRUE(alice.WaitForRequests(0));
    EXPECT_EQ(bob.Count(skin), 2);
    EXPECT_FLOAT_EQ(bob.Gold(), 180);
    // Less the commission.
    EXPECT_FLOAT_EQ(alice.Gold(), 219);
    EXPECT_THROW(bob.Do([&] { return Market().CreatePurchaseRequestBySale(sales[0]); }),
                 RequestNotFoundRpcException);

    const auto closed = alice.Do([] { return Market().GetClosedRequestsAsync(Type::Sale, 0, 10); });
    ASSERT_EQ(closed.size(), 1u);
    EXPECT_EQ(closed[0]->Partner->Name.Get(), "bob");
    EXPECT_EQ(alice.Do([] { return Market().GetClosedRequestsCount(Type::Purchase, Reason::None); }), 0);
}

TEST_F(LocalMarketplaceTest, BuyersPayWhatTheSellerAskedFor) {
    Trader carol(backEnd.Port(), "carol");
    bob.Ask(2, 30);
    ASSERT_TRUE(bob.WaitForRequests(1));
    alice.Sell(10);
    ASSERT_TRUE(alice.WaitForRequests(0));
    EXPECT_FLOAT_EQ(alice.Gold(), 209.5f);
    ASSERT_TRUE(bob.WaitUntil([&] { return Market().GetOpenRequests().at(0)->Quantity == 1; }));
    EXPECT_FLOAT_EQ(bob.Gold(), 190);
    // Too dear.
    carol.Sell(31);
    ASSERT_TRUE(carol.WaitForRequests(1));
    const auto trade = carol.Do([] { return Market().GetTradeAsync(skin); });
    EXPECT_EQ(std::tuple(trade->SalesCount, trade->SalePrice, trade->PurchasesCount, trade->PurchasePrice),
              std::tuple(1, 31.0f, 1, 30.0f));
    // Of several offers the cheapest, however old they are.
    Trader dan(backEnd.Port(), "dan");
    bob.Sell(25);
    ASSERT_TRUE(bob.WaitForRequests(2));
    dan.Ask(1, 40);
    ASSERT_TRUE(dan.WaitForRequests(0));
    EXPECT_FLOAT_EQ(dan.Gold(), 175);
}

TEST_F(LocalMarketplaceTest, WhatIsOnAWeaponStaysOnThatOne) {
    const auto skins = [](TestPlayer& player) {
        return player.Ask([] {
            std::vector<int32_t> ids;
            for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems()) {
                if (item->Definition->Id == skin) ids.push_back(item->Id);
            }
            return ids;
        });
    };
    const int32_t sold = skins(alice).at(0);
    alice.Ask(
        [&] { OrvexInventoryService::Instance()->SetInventoryItemProperty(sold, "stattrack_value", 5); });
    alice.Do([] { return OrvexInventoryService::Instance()->UpdateChangedProperties(); });
    // Also when a sale is called off.
    const std::string tooDear = alice.Sell(40);
    ASSERT_TRUE(alice.WaitForRequests(1));
    alice.Do([&] { return Market().CancelRequest(tooDear); });
    ASSERT_TRUE(alice.WaitForRequests(0));
    alice.Sell(20);
    bob.Ask(2, 30);
    ASSERT_TRUE(bob.WaitForRequests(1));
    const auto kills = [](const auto& properties) {
        return properties->GetIntProperty("stattrack_value", 0);
    };
    EXPECT_EQ(bob.Ask([&] { return kills(Market().GetOpenRequests().at(0)->ItemProperties); }), 0);
    const std::vector<int32_t> both = skins(bob);
    ASSERT_EQ(both.size(), 2u);
    EXPECT_EQ(bob.Ask([&] {
        return kills(OrvexInventoryService::Instance()->GetInventoryItem(both[1])->ItemProperties);
    }),
              5);
    EXPECT_THROW(bob.Do([&] {
        return OrvexInventoryService::Instance()->TransferInventoryItems(both[0], both[1], 1);
    }),
                 InvalidArgumentRpcException);
}

TEST_F(LocalMarketplaceTest, ACancelledSaleGivesTheItemBack) {
    const std::string id = alice.Sell(20);
    ASSERT_TRUE(alice.WaitForRequests(1));
    alice.Do([&] { return Market().CancelRequest(id); });
    ASSERT_TRUE(alice.WaitForRequests(0));
    EXPECT_EQ(alice.Count(skin), 1);
}

TEST_F(LocalMarketplaceTest, ABuyerWhoHasSpentHisGoldGetsNothing) {
    bob.Ask(1, 150);
    ASSERT_TRUE(bob.WaitForRequests(1));
    bob.Do([] { return OrvexInventoryService::Instance()->BuyInventoryItems(301, 2, gold, true); });
    alice.Sell(100);
    ASSERT_TRUE(bob.WaitForRequests(0));
    ASSERT_TRUE(alice.WaitForRequests(1));
    EXPECT_EQ(bob.Count(skin), 1);
    EXPECT_FLOAT_EQ(bob.Gold(), 80);
}

TEST_F(LocalMarketplaceTest, OtherPricesAndForeignRequestsAreRefused) {
    for (const float price : {0.0f, 0.01f, -5.0f, 1e6f, NAN})
        EXPECT_THROW(alice.Sell(price), WrongRequestPriceRpcException) << price;
    EXPECT_EQ(alice.Count(skin), 1);
    EXPECT_THROW(bob.Ask(1, 201), NotEnoughFundsRpcException);
    EXPECT_THROW(bob.Ask(0, 1), WrongRequestQuantityRpcException);
    bob.Ask(1, 1);
    EXPECT_THROW(bob.Ask(1, 1), DuplicatePurchaseRpcException);
}

// Clients can't sign in with a request for an item that they don't know.
TEST(LocalMarketplace, RequestsForWhatTheGameNoLongerHasAreLeftOut) {
    BackEndSettings settings = TestBackEnd();
    settings.file = testing::TempDir() + "/marketplace.db";
    std::filesystem::remove(settings.file);
    {
        const BackgroundBackEnd backEnd(settings);
        Trader alice(backEnd.Port(), "alice");
        for (int i = 0; i < 2; ++i) {
            const std::string id = alice.Ask(1, 5);
            ASSERT_TRUE(alice.WaitForRequests(1));
            alice.Do([&] { return Market().CancelRequest(id); });
            ASSERT_TRUE(alice.WaitForRequests(0));
        }
        alice.Ask(1, 5);
    }
    Database(settings.file).Run("UPDATE request SET definition = 99999");
    Database(settings.file).Run("UPDATE closed_request SET definition = 99999 WHERE id = 2");
    const BackgroundBackEnd backEnd(settings);
    Trader alice(backEnd.Port(), "alice");
    EXPECT_EQ(alice.Ask([] { return Market().GetOpenRequests().size(); }), 0u);
    EXPECT_EQ(alice.Do([] { return Market().GetClosedRequestsAsync(Type::Purchase, 0, 1); }).size(), 1u);
    EXPECT_EQ(alice.Do([] { return Market().GetClosedRequestsCount(Type::Purchase, Reason::None); }), 1);
}

TEST_F(LocalMarketplaceTest, WhoFollowsATradeSeesIt) {
    std::vector<std::string> heard;
    bob.Ask([&] {
        Market().TradeRequestOpenedEvent.AddListener([&](const TradeRequestOpenedEventArgs& args) {
            heard.push_back("open " + args.Request->RequestId);
        });
        Market().TradeUpdatedEvent.AddListener([&](const TradeUpdatedEventArgs& args) {
            heard.push_back("sales " + std::to_string(args.Trade->SalesCount));
        });
    });
    bob.Do([] { return Market().SubscribeToTrade(skin); });
    const std::string id = alice.Sell(20);
    EXPECT_TRUE(bob.WaitUntil([&] { return heard.size() == 2; }));
    EXPECT_THAT(heard, testing::ElementsAre("open " + id, "sales 1"));
}

}  // namespace
}  // namespace game
