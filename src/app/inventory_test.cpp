#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "backend/rpc/rpc_error.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "engine/assets/files.h"
#include "engine/text/json.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

// One kind of skin, of which ten make a rarer one.
constexpr int crafted = 44003;

InventoryManager& Inventory() {
    return *InventoryManager::Instance();
}

std::shared_ptr<OrvexInventoryItem> FindItem(DefinitionId definition) {
    for (const auto& item : Inventory().GetInventoryItems()) {
        if (item->Definition->Id == definition.value) return item;
    }
    return nullptr;
}

// Everything that the player has, as this client believes.
std::string State() {
    std::string text =
        std::to_string(Inventory().GetCoinsAmount()) + " " + std::to_string(Inventory().GetGoldAmount());
    for (const auto& item : Inventory().GetInventoryItems()) {
        text += "\n" + std::to_string(item->Id) + " " + item->Definition->DisplayName + " " +
                std::to_string(item->Flags) + " " +
                std::to_string(Inventory().GetStatTrackProperty(item->Id));
    }
    return text;
}

// The manager against a real back end, whose players begin with ten equal skins besides the usual things.
class InventoryWithBackEndTest : public testing::Test {
protected:
    InventoryWithBackEndTest() {
        const std::string folder = testing::TempDir() + "/inventory" + std::to_string(getpid());
        std::filesystem::remove_all(folder);
        std::filesystem::copy("assets/BackEnd", folder, std::filesystem::copy_options::recursive);
        std::string items = *Files::Read(folder + "/items.jsonc");
        const std::string start = "\"items\": [";
        const size_t place = items.find(start, items.find("\"start\"")) + start.size();
        for (int i = 0; i < 10; ++i) items.insert(place, std::to_string(crafted) + ",");
        std::ofstream(folder + "/items.jsonc", std::ios::binary) << items;
        settings = TestBackEnd();
        settings.content = folder;
        settings.file = folder + "/players.db";
        Restart();
    }
    ~InventoryWithBackEndTest() override { std::filesystem::remove_all(settings.content); }

    // Everything anew: the back end, and a client that signs in and knows nothing.
    void Restart() {
        player.reset();
        backEnd.reset();
        backEnd = std::make_unique<BackgroundBackEnd>(settings);
        SignIn();
    }
    void SignIn() {
        player.reset();
        player = std::make_unique<TestPlayer>(backEnd->Port(), "alice");
        player->Ask([] { InventoryManager::Init(); });
    }

    BackEndSettings settings;
    std::unique_ptr<BackgroundBackEnd> backEnd;
    std::unique_ptr<TestPlayer> player;
};

TEST_F(InventoryWithBackEndTest, WhatThePlayerDoesOutlivesEverything) {
    player->Do([] {
        return Inventory().BuyInventoryItem(
            *Inventory().GetInventoryItemDefinition(InventoryItemId::FuriousCase), 1);
    });
    const auto opened =
        player->Do([] { return Inventory().OpenCaseAsync(*FindItem(InventoryItemId::FuriousCase)); });
    ASSERT_EQ(opened->InventoryItems.size(), 1u);
    EXPECT_EQ(player->Ask([] { return FindItem(InventoryItemId::FuriousCase); }), nullptr);

    const auto made = player->Do([] {
        OrvexInventoryItems ten;
        for (const auto& item : Inventory().GetSkinInventoryItems()) {
            if (item->Definition->Id == crafted && ten.size() < 10) ten.push_back(item);
        }
        return Inventory().Craft(ten);
    });
    EXPECT_EQ(InventoryExtension::GetSkinValue(*made->InventoryItems.at(0)->Definition), SkinValue::Epic);

    player->Do([] {
        return Inventory().SetEquippedFlagsFor(*FindItem(InventoryItemId::M9BayonetUniverse), Team::Ct);
    });
    player->Do(
        [] { return Inventory().SetEquippedFlags(*FindItem(InventoryItemId::MedalAssistanceSilver)); });
    player->Ask([] {
        const int weapon = FindItem(InventoryItemId::G22NestStatTrack)->Id;
        EXPECT_EQ(Inventory().IncStatTrackProperty(weapon), 1);
        EXPECT_EQ(Inventory().IncStatTrackProperty(weapon), 2);
    });
    player->Do([] { return OrvexInventoryService::Instance()->UpdateChangedProperties(); });

    const std::string before = player->Ask(&State);
    Restart();
    EXPECT_EQ(player->Ask(&State), before);
    player->Ask([] {
        EXPECT_EQ(Inventory().GetEquippedSkins().GetKnife(Team::Ct)->SkinDefinition->WeaponId(),
                  WeaponId::KnifeBayonet);
        EXPECT_EQ(Inventory().GetMainBadgeId(), InventoryItemId::MedalAssistanceSilver);
        EXPECT_EQ(Inventory().GetStatTrackProperty(FindItem(InventoryItemId::G22NestStatTrack)->Id), 2);
    });
}

TEST_F(InventoryWithBackEndTest, FailedCallsLeaveBothSidesAgreeing) {
    const std::string before = player->Ask(&State);
    const auto box = player->Ask([] { return FindItem(InventoryItemId::OriginBox); });
    EXPECT_THROW(player->Do([] {
        return Inventory().BuyInventoryItem(
            *Inventory().GetInventoryItemDefinition(InventoryItemId::OriginCase), 100);
    }),
                 NotEnoughFundsRpcException);
    EXPECT_THROW(player->Do([&] { return Inventory().OpenGiftAsync(*box); }),
                 ExchangeRecipeNotFoundRpcException);
    EXPECT_THROW(player->Do([] { return Inventory().BuyPackAsync(CollectionId::Origin, 1); }),
                 WrongRecipeComponentsRpcException);
    EXPECT_THROW(player->Do([&] { return Inventory().Craft(OrvexInventoryItems(10, box)); }),
                 ExchangeRecipeNotFoundRpcException);
    EXPECT_THROW(player->Do([] {
        const auto skin = FindItem(crafted);
        return Inventory().Craft(OrvexInventoryItems(10, skin));
    }),
                 InventoryItemNotFoundRpcException);
    EXPECT_EQ(player->Ask(&State), before);
    SignIn();
    EXPECT_EQ(player->Ask(&State), before);
}

// The client shows exactly what the back end may give, and gifts show the same odds.
TEST_F(InventoryWithBackEndTest, ContainersShowWhatComesOut) {
    const Json content = Json::Parse(*Files::Read("assets/BackEnd/items.jsonc"));
    const auto given = [&](const std::string& recipe) {
        std::map<int, int64_t> weights;
        for (const Json& chance : content.Find("recipes")->Find(recipe)->Find("one")->items) {
            // Twins that count kills are drawn with their skins.
            weights[int(chance.items[0].integer % 1000000)] += chance.items[1].integer;
        }
        return weights;
    };
    player->Ask([&] {
        for (const auto& container : Inventory().GetCaseItemDefinitions()) {
            const CollectionId collection = InventoryExtension::GetCollection(*container);
            const bool isBox = InventoryExtension::IsBox(*container);
            std::set<int> shown, possible;
            for (const auto& skin : isBox ? Inventory().GetBoxSkinItemDefinitions(collection)
                                          : Inventory().GetCaseSkinItemDefinitions(collection)) {
                shown.insert(skin->Id);
            }
            for (const auto& [id, weight] : given("RECIPE_V2_" + std::to_string(container->Id))) {
                possible.insert(id);
            }
            EXPECT_EQ(shown, possible) << container->DisplayName;
            EXPECT_GT(shown.size(), 9u) << container->DisplayName;
        }
        const auto gift = Inventory().GetInventoryItemDefinition(InventoryItemId::GiftNewYear2019);
        const std::vector<int32_t> contains = InventoryExtension::GetContains(*gift);
        const std::vector<int32_t> values = InventoryExtension::GetValues(*gift);
        const std::map<int, int64_t> weights = given("RECIPE_OPEN_GIFT_501");
        ASSERT_EQ(contains.size(), weights.size());
        ASSERT_EQ(values.size(), weights.size());
        for (size_t i = 0; i < values.size(); ++i) {
            EXPECT_EQ(values[i] * weights.at(contains[0]), values[0] * weights.at(contains[i]));
        }
    });
}

}  // namespace
}  // namespace game
