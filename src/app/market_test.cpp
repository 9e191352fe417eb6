#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/test_touch.h"
#include "inventory/inventory_manager.h"
#include "localbackend/bad_link.h"
#include "localbackend/test_players.h"
#include "market/marketplace_tab_controller.h"
#include "market/trade/trade_controller.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

// Every newcomer has one.
constexpr const char* rifle = "AKR Tiger";

// A player with the market in front of them.
class Trader : public TestPlayer {
public:
    Trader(int port, const std::string& name) : TestPlayer(port, name) {
        Ask([this] {
            InventoryManager::Init();
            const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
            market = Assets::Load<Object>("UI/Market/MarketplaceTabController")
                         ->Clone(canvas)
                         ->Find<MarketplaceTabController>();
            market->Init();
            market->Open();
        });
    }

    static bool IsShown(const char* name) { return bool(Object::FindByName(name)); }
    static std::string TextOf(const char* name) {
        const Ref<Object> found = Object::FindByName(name);
        return found ? found->Find<Text>()->GetText() : "no " + std::string(name);
    }
    float Gold() {
        return Ask([] { return InventoryManager::Instance()->GetGoldAmount(); });
    }
    int Rifles() {
        return Ask([] {
            int count = 0;
            for (const auto& item : InventoryManager::Instance()->GetInventoryItems())
                count += item->Definition->DisplayName == rifle ? int(item->Quantity) : 0;
            return count;
        });
    }

private:
    Ref<MarketplaceTabController> market;
};

class MarketTest : public testing::Test {
protected:
    // Both games go on. False after 20 s.
    bool WaitUntil(Trader& trader, const std::function<bool()>& holds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!trader.Ask(holds)) {
            if (std::chrono::steady_clock::now() > end) return false;
            for (Trader* each : {&ann, &bob}) each->Ask([] { Loop::Step(1.0f / 60); });
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    // Once it is there and nothing lies above it.
    void Press(Trader& trader, const char* name) {
        ASSERT_TRUE(WaitUntil(trader, [&] {
            return trader.IsShown(name) && Scenes::FindComponents<Dialog>().empty();
        })) << name;
        trader.Ask([&] {
            for (int i = 0; i < 30; ++i) Loop::Step(1.0f / 60);
            Tap(*Object::FindByName(name));
        });
    }
    void Type(Trader& trader, const char* place, const std::string& text) {
        ASSERT_TRUE(WaitUntil(trader, [&] { return trader.IsShown(place); })) << place;
        trader.Ask([&] {
            const Ref<InputField> field = Object::FindByName(place)->FindInChildren<InputField>();
            field->SetText(text);
            field->EditEnded(text);
        });
    }
    void OpenRifleTrade(Trader& trader) {
        Press(trader, "FilterButton");
        Type(trader, "Name", rifle);
        Press(trader, "Apply");
        ASSERT_TRUE(WaitUntil(trader, [&] { return trader.TextOf("ItemsCounter") == "Items: 1"; }));
        Press(trader, "CellTemplate");
        ASSERT_TRUE(WaitUntil(trader, [&] { return trader.TextOf("Title") == rifle; }));
    }
    void Sell(Trader& trader, const char* price) {
        Press(trader, "Sell");
        Type(trader, "PriceField", price);
        Press(trader, "Confirm");
        ASSERT_TRUE(WaitUntil(trader, [&] { return !trader.IsShown("CreateSale"); }));
    }
    std::string TakeMessage(Trader& trader) {
        std::string text;
        WaitUntil(trader, [&] {
            const Ref<Button> button = Object::FindByName("Dialogs")
                                           ? Object::FindByName("Dialogs")->FindInChildren<Button>()
                                           : nullptr;
            if (!button) return false;
            const Ref<Dialog> dialog = button->GetObject().FindInParents<Dialog>();
            text = dialog->GetObject().FindDeep("Text")->Find<Text>()->GetText();
            dialog->Hide();
            return true;
        });
        return text;
    }

    const BackgroundBackEnd backEnd{TestBackEnd()};
    BadLink link{backEnd.Port()};
    Trader ann{link.Port(), "ann"};
    Trader bob{backEnd.Port(), "bob"};
};

TEST_F(MarketTest, OneSellsAndTheOtherBuys) {
    const float annsGold = ann.Gold(), bobsGold = bob.Gold();
    OpenRifleTrade(ann);
    OpenRifleTrade(bob);
    Sell(ann, "10.25");
    EXPECT_EQ(ann.Rifles(), 0);
    // They see it at once, and so does she.
    ASSERT_TRUE(WaitUntil(bob, [] { return Trader::TextOf("Price") == "10.25 G"; }));
    EXPECT_TRUE(WaitUntil(ann, [] { return Trader::IsShown("TakeBack"); }));
    Press(bob, "Buy");
    Press(bob, "Confirm");
    EXPECT_TRUE(
        WaitUntil(bob, [] { return !Trader::IsShown("BuySale") && Trader::TextOf("Ended") == "Sold"; }));
    EXPECT_TRUE(WaitUntil(ann, [] { return Trader::TextOf("Ended") == "Sold"; }));
    EXPECT_EQ(bob.Rifles(), 2);
    // Half a coin is the marketplace's.
    EXPECT_FLOAT_EQ(ann.Gold(), annsGold + 9.74f);
    EXPECT_FLOAT_EQ(bob.Gold(), bobsGold - 10.25f);
    // The back end agrees.
    for (Trader* trader : {&ann, &bob}) {
        const float gold = trader->Gold();
        trader->Ask([] { OrvexInventoryService::Instance()->Load(); });
        EXPECT_EQ(trader->Gold(), gold);
    }
}

TEST_F(MarketTest, WhatIsSoldAlreadyCantBeBought) {
    OpenRifleTrade(ann);
    OpenRifleTrade(bob);
    Sell(ann, "5");
    Press(bob, "Buy");
    Press(ann, "TakeBack");
    ASSERT_TRUE(WaitUntil(ann, [&] { return ann.Rifles() == 1; }));
    // The log tells the refusal, and so does a dialog.
    bob.Ask([] { Log::SetListener([](auto&&...) {}); });
    Press(bob, "Confirm");
    EXPECT_EQ(TakeMessage(bob), "This offer is gone. Somebody was faster");
    EXPECT_TRUE(WaitUntil(bob, [] { return !Trader::IsShown("BuySale"); }));
}

// The next session tells what came of it: nothing, or, when only the answer was lost, a sale.
TEST_F(MarketTest, WhoeverLosesTheLineWhileSellingIsNotLeftWaiting) {
    const auto isConnected = [] { return OrvexPlayerApi::Instance().IsConnectedAndReady(); };
    const auto offer = [&] {
        Press(ann, "Sell");
        Type(ann, "PriceField", "5");
    };
    const auto reconnect = [&] {
        link.Cut();
        ASSERT_TRUE(WaitUntil(ann, [&] { return !isConnected(); }));
        ann.Do([] { return OrvexPlayerApi::Instance().ReconnectAsync(); });
    };
    OpenRifleTrade(ann);
    offer();
    link.Cut();
    ASSERT_TRUE(WaitUntil(ann, [&] { return !isConnected(); }));
    Press(ann, "Confirm");
    // On a busy computer the offer could wait for the next session, and be made there.
    ann.Ask([] { Client::Current().WaitForWorkers(); });
    EXPECT_TRUE(ann.Ask([] { return Trader::IsShown("CreateSale"); }));
    reconnect();
    EXPECT_EQ(TakeMessage(ann), "The connection was lost, and nothing was sold");
    EXPECT_TRUE(WaitUntil(ann, [] { return !Trader::IsShown("CreateSale"); }));
    EXPECT_EQ(ann.Rifles(), 1);

    offer();
    link.LoseAnswers(true);
    Press(ann, "Confirm");
    // It is on the market by then.
    ASSERT_TRUE(WaitUntil(
        bob, [] { return OrvexMarketplaceService::Instance()->GetTrades({44003}).at(0)->SalesCount > 0; }));
    link.LoseAnswers(false);
    reconnect();
    EXPECT_TRUE(WaitUntil(ann, [] { return !Trader::IsShown("CreateSale"); }));
    EXPECT_TRUE(ann.Ask([] { return Scenes::FindComponents<Dialog>().empty(); }));
    EXPECT_EQ(ann.Rifles(), 0);
}

}  // namespace
}  // namespace game
