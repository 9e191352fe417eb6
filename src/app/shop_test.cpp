#include <unistd.h>

#include <filesystem>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "engine/assets/local_store.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "localbackend/bad_link.h"
#include "localbackend/test_players.h"
#include "market/actions/open_trade.h"
#include "menu/menu_test.h"

namespace game {
namespace {

// Money and items, by kind.
std::map<std::string, int> Belongings() {
    const Ref<OrvexInventoryService> inventory = OrvexInventoryService::Instance();
    std::map<std::string, int> all{{"coins", int(inventory->GetCurrencyAmount(101))},
                                   {"gold", int(inventory->GetCurrencyAmount(102))}};
    for (const auto& item : inventory->GetInventoryItems()) ++all[std::to_string(item->Definition->Id)];
    return all;
}
int Count(const std::map<std::string, int>& belongings) {
    int count = 0;
    for (const auto& [kind, number] : belongings) count += kind == "coins" || kind == "gold" ? 0 : number;
    return count;
}

// A player in the inventory, over a link that breaks.
class ShopTest : public testing::Test {
protected:
    ShopTest() {
        const std::string folder = testing::TempDir() + "shop_test" + std::to_string(getpid());
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        LocalStore::SetFile(folder + "/store.json");
        TestPlayer(backEnd.Port(), "alice").Do([] {
            return OrvexInventoryService::Instance()->ExchangeInventoryItems("FIRST_START_RECIPE", {}, {});
        });
        player.Start();
        player.Press("Yes");
        player.WaitForMenu();
        player.Press("InventoryTab");
    }

    // The press reaches the back end, and its answer nobody. Gives what the player is told.
    std::string PressWithoutAnswer(const char* name) {
        link.LoseAnswers(true);
        player.Press(name);
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(500);
        player.WaitUntil([&] { return std::chrono::steady_clock::now() > end; });
        link.LoseAnswers(false);
        link.Cut();
        // It is there again at once.
        const auto isReady = [] { return OrvexPlayerApi::Instance().IsConnectedAndReady(); };
        EXPECT_TRUE(player.WaitUntil([&] { return !isReady(); }));
        EXPECT_TRUE(
            player.WaitUntil([&] { return isReady() && Scenes::FindComponents<Dialog>().size() == 1; }));
        return player.PressDialog();
    }

    const BackgroundBackEnd backEnd{{.port = 0, .content = "assets/BackEnd", .testToken = "secret"}};
    BadLink link{backEnd.Port()};
    MenuPlayer player{link.Port()};
    const std::string look =
        "The connection was lost. It may have worked all the same, so look before you try again";
};

// Buying a case and opening it, with a link that breaks while the back end answers.
TEST_F(ShopTest, WhatWasPaidAndWhatWasGotAgreeWhateverTheLinkDoes) {
    player.Press("ShopButton");
    const std::map<std::string, int> before = Belongings();
    player.Press("OriginCaseView");
    player.Press("Item");
    EXPECT_EQ(PressWithoutAnswer("BuyButton"), "Error: " + look);
    std::map<std::string, int> now = before;
    now["gold"] -= 60;
    ++now["301"];
    EXPECT_EQ(Belongings(), now);
    // So does the sidebar.
    EXPECT_EQ(Object::FindByName("InventoryTab")->FindDeep("Badge")->Find<Text>()->GetText(),
              std::to_string(InventoryManager::Instance()->GetNewItemsCount()));

    player.Press("RowTemplate1");
    player.Press("Item");
    EXPECT_EQ(PressWithoutAnswer("SpinButton"), "Couldn't open it: " + look);
    EXPECT_EQ(Belongings()["301"], now["301"] - 1);
    EXPECT_EQ(Count(Belongings()), Count(now));

    // Over a good link it ends with a look at what was in it.
    player.Press("RowTemplate1");
    player.Press("Item");
    player.Press("SpinButton");
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Inspect"); }));
    EXPECT_EQ(Count(Belongings()), Count(now));
    const std::map<std::string, int> shown = Belongings();
    TestPlayer other(backEnd.Port(), "alice");
    EXPECT_EQ(other.Ask(&Belongings), shown);
}

TEST_F(ShopTest, AStickerIsOnTheSkinOrStillThere) {
    constexpr int sticker = 1101, rifle = 44003;
    const auto find = [](int kind) -> std::shared_ptr<OrvexInventoryItem> {
        for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems()) {
            if (item->Definition->Id == kind) return item;
        }
        return nullptr;
    };
    ASSERT_TRUE(player.WaitUntil([] { return bool(InspectController::Instance()); }));
    InspectController::Instance()->Open(find(rifle), find(sticker));
    EXPECT_EQ(PressWithoutAnswer("Stick"), "Error: " + look);
    EXPECT_FALSE(find(sticker));
    // The next session sends what the last one couldn't.
    EXPECT_TRUE(player.WaitUntil([&] { return find(rifle)->ItemProperties->ChangedProperties().empty(); }));
    TestPlayer other(backEnd.Port(), "alice");
    EXPECT_EQ(other.Ask([&] { return InventoryExtension::GetSticker(*find(rifle)->ItemProperties, 1); }),
              sticker);
}

TEST_F(ShopTest, ATradeIsFollowedAgainAfterALostLine) {
    constexpr int rifle = 44003;
    OpenTrade(rifle);
    ASSERT_TRUE(player.WaitUntil([&] { return player.IsShown("Trade"); }));
    link.Cut();
    ASSERT_TRUE(player.WaitUntil([&] { return player.IsShown("Splash"); }));
    player.WaitUntil([&] { return !player.IsShown("Splash") && player.IsShown("Trade"); });
    TestPlayer(backEnd.Port(), "bob").Do([] {
        for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems()) {
            if (item->Definition->Id == rifle)
                return OrvexMarketplaceService::Instance()->CreateSaleRequest(item->Id, 5);
        }
        throw InvalidOperationException("Bob has no rifle");
    });
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Buy"); }));
}

}  // namespace
}  // namespace game
