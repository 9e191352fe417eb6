#include "backend/services/inventory/orvex_inventory_service.h"

#include <filesystem>
#include <fstream>

#include "backend/rpc/rpc_error.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

constexpr int32_t coins = 101, gold = 102;
constexpr int32_t originCase = 301, originBox = 401;

OrvexInventoryService& Inventory() {
    return *OrvexInventoryService::Instance();
}

// One of the player's items of a definition; 0 when they have none.
int32_t FindItem(int32_t definition) {
    for (const auto& item : Inventory().GetInventoryItems()) {
        if (item->Definition->Id == definition) return item->Id;
    }
    return 0;
}

class LocalInventoryTest : public testing::Test {
protected:
    // What the client keeps is what the back end has.
    void ExpectSameAfterSigningInAgain() {
        const auto state = [] {
            std::map<int32_t, int32_t> items;
            for (const auto& item : Inventory().GetInventoryItems()) items[item->Id] = item->Quantity;
            return std::tuple(items, Inventory().GetCurrencyAmount(coins),
                              Inventory().GetCurrencyAmount(gold));
        };
        const auto kept = player.Ask(state);
        TestPlayer again(backEnd.Port(), "alice");
        EXPECT_EQ(again.Ask(state), kept);
    }

    const BackgroundBackEnd backEnd{TestBackEnd()};
    TestPlayer player{backEnd.Port(), "alice"};
};

TEST_F(LocalInventoryTest, CasesAreBoughtAndOpened) {
    const float before = player.Ask([] { return Inventory().GetCurrencyAmount(gold); });
    player.Do([] { return Inventory().BuyInventoryItems(originCase, 2, gold, true); });
    EXPECT_EQ(player.Ask([] { return Inventory().GetCurrencyAmount(gold); }), before - 120);
    const int32_t id = player.Ask([] { return FindItem(originCase); });
    const auto result =
        player.Do([&] { return Inventory().ExchangeInventoryItems("RECIPE_V2_301", {}, {id}); });
    ASSERT_EQ(result->InventoryItems.size(), 1u);
    EXPECT_EQ(result->InventoryItems[0]->Definition->Properties.at("collection"), "Origin");
    EXPECT_FALSE(player.Ask([&] { return Inventory().IsInventoryItemExists(id); }));
    ExpectSameAfterSigningInAgain();
}

TEST_F(LocalInventoryTest, NobodyGetsWhatHeHasNotPaidFor) {
    TestPlayer bob(backEnd.Port(), "bob");
    const int32_t bobs = bob.Ask([] { return FindItem(originCase); });
    const int32_t box = player.Ask([] { return FindItem(originBox); });
    const auto exchange = [&](const char* code, const OrvexCurrencyAmounts& pays,
                              const std::vector<int32_t>& items) {
        player.Do([&] { return Inventory().ExchangeInventoryItems(code, pays, items); });
    };
    EXPECT_THROW(player.Do([] { return Inventory().BuyInventoryItems(originCase, 100, gold, true); }),
                 NotEnoughFundsRpcException);
    EXPECT_THROW(player.Do([] { return Inventory().BuyInventoryItems(originCase, -1, gold, true); }),
                 InvalidArgumentRpcException);
    EXPECT_THROW(player.Do([] { return Inventory().BuyInventoryItems(originCase, 1, coins, true); }),
                 WrongCurrencyRpcException);
    EXPECT_THROW(exchange("RECIPE_V2_301", {}, {bobs}), InventoryItemNotFoundRpcException);
    EXPECT_THROW(exchange("RECIPE_V2_301", {}, {box}), WrongRecipeComponentsRpcException);
    EXPECT_THROW(exchange("RECIPE_V2_301", {}, {}), NotEnoughRecipeComponentsRpcException);
    EXPECT_THROW(exchange("EXCHANGE_GOLD", {}, {}), WrongRecipeComponentsRpcException);
    EXPECT_THROW(exchange("NONE", {}, {}), ExchangeRecipeNotFoundRpcException);
    exchange("FIRST_START_RECIPE", {}, {});
    EXPECT_THROW(exchange("FIRST_START_RECIPE", {}, {}), RecipeExecutionIntervalRpcException);
    ExpectSameAfterSigningInAgain();
}

TEST(LocalInventory, ChancesAreAsWritten) {
    const std::string content = testing::TempDir() + "/content";
    std::filesystem::copy(
        "assets/BackEnd", content,
        std::filesystem::copy_options::overwrite_existing | std::filesystem::copy_options::recursive);
    std::ofstream(content + "/items.jsonc") << R"({
        "items": [{"id": 1, "name": "", "properties": {}}, {"id": 2, "name": "", "properties": {}}],
        "start": {"currencies": {"101": 0}},
        "recipes": {"DRAW": {"one": [[1, 9], [2, 1]]}}})";
    BackEndSettings settings = TestBackEnd();
    settings.content = content;
    const BackgroundBackEnd backEnd(settings);
    TestPlayer player(backEnd.Port(), "alice");
    int often = 0;
    for (int i = 0; i < 500; ++i) {
        const auto result = player.Do([] { return Inventory().ExchangeInventoryItems("DRAW", {}, {}); });
        often += result->InventoryItems.at(0)->Definition->Id == 1;
    }
    // Six standard deviations to either side.
    EXPECT_GT(often, 410);
    EXPECT_LT(often, 490);
}

TEST_F(LocalInventoryTest, FlagsAndStickersStay) {
    const int32_t skin = player.Ask([] { return FindItem(44003); });
    player.Do([&] { return Inventory().SetInventoryItemFlags(skin, 6); });
    const int32_t sticker = player.Ask([] { return FindItem(1101); });
    player.Do([&] { return Inventory().ExchangeInventoryItems("DELETE_STICKER", {}, {sticker}); });
    player.Ask([&] { Inventory().SetInventoryItemProperty(skin, "sticker2", 1101); });
    player.Do([] { return Inventory().UpdateChangedProperties(); });
    // The player had only one.
    player.Ask([&] {
        Inventory().SetInventoryItemProperty(skin, "sticker3", 1101);
        Inventory().SetInventoryItemProperty(skin, "stattrack_value", 5);
    });
    player.Do([] { return Inventory().UpdateChangedProperties(); });
    player.Ask([&] { Inventory().SetInventoryItemProperty(skin, "temporary", true); });
    EXPECT_THROW(player.Do([] { return Inventory().UpdateChangedProperties(); }),
                 InvalidArgumentRpcException);

    TestPlayer again(backEnd.Port(), "alice");
    const auto item = again.Ask([&] { return Inventory().GetInventoryItem(skin); });
    EXPECT_EQ(item->Flags, 6);
    EXPECT_EQ(item->ItemProperties->GetIntProperty("sticker2", 0), 1101);
    EXPECT_EQ(item->ItemProperties->GetIntProperty("sticker3", 0), 0);
    EXPECT_EQ(item->ItemProperties->GetIntProperty("stattrack_value", 0), 5);
    EXPECT_FALSE(item->ItemProperties->GetBoolValue("temporary", false));
}

}  // namespace
}  // namespace game
