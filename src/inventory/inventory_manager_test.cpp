#include "inventory/inventory_manager.h"

#include "inventory/inventory_extension.h"
#include "inventory/inventory_test.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

using testing::ElementsAre;

// Skins: two of one rifle, two different knives. 4000 is no item that the client knows.
constexpr int AkrTiger = 44003, AkrSport = 44004, Karambit = 72003, Bayonet = 71001, AkrSportTwin = 1044004,
              M4Tiger = 46003;
constexpr int Medal = 100, OtherMedal = 101, Case = 301, Unknown = 4000;

template <class F>
std::string MessageOf(F&& action) {
    try {
        action();
    } catch (const Exception& failure) {
        return failure.Message();
    }
    return "";
}

class InventoryManagerTest : public InventoryTest {
protected:
    InventoryManagerTest() {
        Define(AkrTiger, {{"value", "3"}, {"collection", "Furious"}});
        Define(AkrSport, {{"value", "2"}, {"collection", "Furious"}});
        Define(AkrSportTwin, {{"value", "4"}, {"collection", "Furious"}});
        Define(Karambit, {{"value", "6"}, {"collection", "furious"}});
        Define(Bayonet, {{"value", "5"}, {"collection", "Origin"}});
        Define(Medal, {{"value", "2"}});
        Define(OtherMedal, {{"value", "3"}});
        Define(Case, {{"value", "0"}}, {{101, 30}, {102, 2.5f}});
        Define(Unknown, {});
    }

    // Runs the main thread as long as the task needs it.
    void Finish(const Task<>& task) {
        while (!task.IsCompleted()) client.Queue().Run();
        task.Result();
    }

    CapturedLog captured;
};

TEST_F(InventoryManagerTest, ShowsWhatTheClientKnows) {
    Own(1, AkrTiger, 2);
    Own(2, Unknown);
    Own(3, 77);
    Own(4, Medal);
    InventoryManager& inventory = Start();
    EXPECT_EQ(inventory.GetInventoryItems().size(), 2u);
    EXPECT_EQ(inventory.GetSkinInventoryItems().size(), 1u);
    EXPECT_EQ(inventory.GetBadgeInventoryItems().size(), 1u);
    EXPECT_EQ(inventory.GetNewItemsCount(), 1);
    EXPECT_EQ(inventory.GetInventoryItem(1)->Id, 1);
    EXPECT_EQ(inventory.GetInventoryItem(2), nullptr);
    EXPECT_EQ(inventory.GetInventoryItem(9), nullptr);
    EXPECT_FALSE(inventory.HasInventoryItem(InventoryItemId(Unknown)));
    EXPECT_TRUE(inventory.HasAnyInventoryItem(InventoryItemId(Unknown)));
    EXPECT_GT(captured.Count("warning [InventoryManager] Inventory item (4000) not found"), 0);

    EXPECT_TRUE(inventory.IsStatTrack(AkrSportTwin));
    EXPECT_FALSE(inventory.IsStatTrack(AkrSport));
    EXPECT_EQ(inventory.GetSkinValue(Medal), SkinValue::None);
    EXPECT_EQ(inventory.GetSkinValue(AkrTiger), SkinValue::Rare);
    EXPECT_EQ(MessageOf([&] { inventory.GetItemDefinition(Unknown); }),
              "ItemDefinition with id=4000 not found!");
    EXPECT_EQ(MessageOf([&] { inventory.GetSkinDefinition(Medal); }), "SkinDefinition with id 100 not found");
    EXPECT_FALSE(inventory.GetCollectionDefinition(CollectionId::Halloween_2020));
    EXPECT_EQ(inventory.GetCollectionDefinition(CollectionId::Fable)->DisplayName(), "Fable");
}

TEST_F(InventoryManagerTest, ContainersHoldWhatTheirCollectionHas) {
    InventoryManager& inventory = Start();
    const auto ids = [](const InventoryManager::BackEndDefinitions& found) {
        std::vector<int> all;
        for (const auto& definition : found) all.push_back(definition->Id);
        return all;
    };
    EXPECT_THAT(ids(inventory.GetCaseSkinItemDefinitions(CollectionId::Furious)),
                ElementsAre(AkrTiger, Karambit));
    EXPECT_THAT(ids(inventory.GetCaseSkinItemDefinitions(CollectionId::Furious,
                                                         [](const auto& d) { return d.Id != AkrTiger; })),
                ElementsAre(Karambit));
    EXPECT_THAT(ids(inventory.GetBoxSkinItemDefinitions(CollectionId::Furious)),
                ElementsAre(AkrSport, AkrTiger));
    EXPECT_THAT(ids(inventory.GetSkinItemDefinitionsByCollection(CollectionId::Furious)),
                ElementsAre(AkrSport, AkrTiger, AkrSportTwin, Karambit));
    EXPECT_THAT(ids(inventory.GetCaseItemDefinitions()), ElementsAre(Case));

    EXPECT_THAT(ids(inventory.GetInventoryItemDefinitions()), testing::Not(testing::Contains(Unknown)));
    EXPECT_EQ(captured.Count("warning [InventoryManager] Inventory item (4000) not found"), 1);
}

TEST_F(InventoryManagerTest, ExchangesSendTheirRecipes) {
    for (int id = 1; id <= 11; ++id) Own(id, AkrSportTwin);
    Own(20, Case);
    InventoryManager& inventory = Start();
    inventory.OpenCaseAsync(Item(20)).Result();
    inventory.BuyPackAsync(CollectionId::Origin, 100).Result();
    inventory.ExchangeGold().Result();
    inventory.DropOnGoodGame(2).Result();
    OrvexInventoryItems items = inventory.GetSkinInventoryItems();
    EXPECT_EQ(MessageOf([&] { inventory.Craft(items); }), "Invalid items count, expected 10 actual 11");
    items.pop_back();
    inventory.Craft(items).Result();
    EXPECT_THAT(TakeSent(),
                ElementsAre("RECIPE_V2_301 20", "RECIPE_PACK_origin 102=100", "EXCHANGE_GOLD 102=10",
                            "RECIPE_GOOD_GAME_2", "CRAFT_EPIC_FURIOUS_STATTRACK 1 2 3 4 5 6 7 8 9 10"));
}

TEST_F(InventoryManagerTest, CoinsWinOverGold) {
    InventoryManager& inventory = Start();
    const auto item = inventory.GetInventoryItemDefinition(Case);
    EXPECT_EQ(inventory.GetBuyCurrencyId(*item), CurrencyType::Coins);
    EXPECT_EQ(inventory.GetBuyPrice(*item, CurrencyType::Gold, 3), 7.5f);
    EXPECT_TRUE(inventory.IsEnoughFunds(*item, 3));
    // There would be gold enough.
    EXPECT_FALSE(inventory.IsEnoughFunds(*item, 4));
    const auto medal = inventory.GetInventoryItemDefinition(Medal);
    EXPECT_EQ(MessageOf([&] { inventory.IsEnoughFunds(*medal, 1); }), "Item 100 is not for sale");
    EXPECT_THROW(inventory.GetBuyPrice(*medal, CurrencyType::Gold, 1), KeyNotFoundException);
}

// One skin for each team on a weapon, and one knife of all.
TEST_F(InventoryManagerTest, EquippingTakesOthersOff) {
    Own(1, AkrTiger);
    Own(2, AkrSport, 6);
    Own(3, AkrSportTwin, 10);
    Own(4, Karambit, 14);
    Own(5, Bayonet, 2);
    InventoryManager& inventory = Start();
    const auto flagsFor = [&](int id, Team team) {
        std::string text;
        for (const auto& [item, flags] : inventory.GetEquippedFlagsFor(Item(id), team)) {
            text += std::to_string(item) + ":" + std::to_string(flags) + " ";
        }
        return text;
    };
    const std::tuple<int, Team, const char*> cases[] = {
        {2, Team::Ct, "1:6 2:2 "},  {2, Team::Tr, "1:10 3:2 "}, {6, Team::Ct, "1:2 "},
        {6, Team::Tr, "1:14 3:2 "}, {4, Team::Ct, "1:0 "},      {4, Team::Tr, "1:8 3:2 "},
        {8, Team::Ct, "1:4 2:2 "},  {8, Team::Tr, "1:0 "},
    };
    for (const auto& [before, team, after] : cases) {
        service->GetInventoryItem(1)->Flags = before;
        EXPECT_EQ(flagsFor(1, team), after) << before;
    }
    EXPECT_EQ(flagsFor(5, Team::Tr), "4:6 5:10 ");

    // A rifle of the terrorists, and a knife for everybody.
    service->GetInventoryItem(1)->Flags = 2;
    Finish(inventory.SetEquippedFlagsForBoth(Item(1)));
    EXPECT_THAT(TakeSent(), ElementsAre("1:10 3:2 "));
    Finish(inventory.SetEquippedFlagsForBoth(Item(5)));
    EXPECT_THAT(TakeSent(), ElementsAre("4:10 5:6 ", "4:2 5:14 "));

    const EquippedSkins skins = inventory.GetEquippedSkins();
    EXPECT_EQ(skins.GetSkin(Team::Tr, WeaponId::AKR)->ItemId, 1);
    EXPECT_EQ(skins.GetSkin(Team::Ct, WeaponId::AKR)->ItemId, 2);
    EXPECT_EQ(skins.GetKnife(Team::Ct)->ItemId, 5);
    EXPECT_EQ(skins.GetSkin(Team::Tr, WeaponId::KnifeBayonet)->ItemId, 5);
    EXPECT_EQ(skins.GetSkin(Team::Tr, WeaponId::KnifeKarambit), nullptr);
    EXPECT_THROW(skins.GetKnife(Team::None), NotSupportedException);
}

TEST_F(InventoryManagerTest, WhoOwesGoldWearsNothing) {
    owned.mutable_currencies(1)->set_value(-1);
    Own(1, AkrTiger, 14);
    InventoryManager& inventory = Start();
    EXPECT_TRUE(inventory.IsInventoryBlocked());
    EXPECT_EQ(inventory.GetEquippedSkins().GetSkin(Team::Tr, WeaponId::AKR), nullptr);
}

TEST_F(InventoryManagerTest, OneBadgeIsShown) {
    Own(1, Medal, 3);
    Own(2, OtherMedal, 2);
    Own(3, Karambit, 3);
    InventoryManager& inventory = Start();
    EXPECT_EQ(inventory.GetMainBadgeId(), InventoryItemId::MedalAssistanceBronze);
    inventory.SetEquippedFlags(Item(2)).Result();
    EXPECT_EQ(inventory.GetMainBadgeDefinition()->Id(), InventoryItemId::MedalAssistanceSilver);
    inventory.SetEquippedFlags(Item(2)).Result();
    EXPECT_EQ(inventory.GetMainBadgeId(), InventoryItemId::None);
    EXPECT_THAT(TakeSent(), ElementsAre("1:2 2:3 ", "2:2 "));
}

TEST_F(InventoryManagerTest, TellsWhenAnItemIsSeen) {
    Own(1, Medal);
    Own(2, Medal, 2);
    InventoryManager& inventory = Start();
    int told = 0;
    inventory.NewItemsCountUpdatedEvent.Add([&] { ++told; });
    inventory.SetNewFlag(Item(2));
    inventory.SetNewFlag(Item(1));
    while (!told) client.Queue().Run();
    EXPECT_EQ(inventory.GetNewItemsCount(), 0);
    EXPECT_THAT(TakeSent(), ElementsAre("1:2 "));

    // It is told, but the manager of a scene that has ended says nothing.
    service->GetInventoryItem(1)->Flags = 0;
    inventory.SetNewFlag(Item(1));
    // A fast answer may have been told already.
    const int toldBefore = told;
    Object::DestroyNow(Ref<Object>(&inventory.GetObject()));
    client.WaitForWorkers();
    client.Queue().Run();
    EXPECT_EQ(told, toldBefore);
    EXPECT_FALSE(InventoryManager::IsInitialized());
}

TEST_F(InventoryManagerTest, ItemsHaveNamesColoursAndPictures) {
    InventoryManager& inventory = Start();
    EXPECT_EQ(inventory.GetDisplayName(AkrTiger), "Item44003");
    EXPECT_EQ(inventory.GetDisplayName(Unknown), "Unsupported");
    EXPECT_EQ(inventory.GetDisplayName(InventoryItemId::GoldSkull), "Error");
    EXPECT_EQ(inventory.GetDisplayNameWithTags(*inventory.GetInventoryItemDefinition(AkrSport)), "Item44004");
    EXPECT_EQ(inventory.GetDisplayNameWithTags(*inventory.GetInventoryItemDefinition(AkrSportTwin)),
              "<color=#" + inventory.GetStatTrackColor().ToHexRgb() + ">StatTrack* </color>Item1044004");
    EXPECT_EQ(inventory.GetItemColor(AkrTiger), inventory.GetSkinValueColor(SkinValue::Rare));
    EXPECT_EQ(inventory.GetItemColor(OtherMedal), inventory.GetSkinValueColor(SkinValue::Rare));
    EXPECT_NE(inventory.GetItemColor(InventoryItemId::OriginBox),
              inventory.GetItemColor(InventoryItemId::OriginCase));
    EXPECT_EQ(inventory.GetItemColor(Unknown), Colour::Clear);
    // The client has it, the back end doesn't.
    EXPECT_EQ(inventory.GetItemColor(M4Tiger), Colour::Clear);
    EXPECT_EQ(inventory.GetSkinValue(M4Tiger), SkinValue::None);

    // Each has its picture; a twin has that of its skin.
    for (const EnumName& name : InventoryItemIdEnumNames) {
        const InventoryItemId id = InventoryItemId(name.value);
        if (name.value == 0 || (name.value >= 600 && name.value < 700) ||
            (name.value >= 800 && name.value < 900))
            continue;
        EXPECT_TRUE(inventory.GetPreviewImage(id)) << name.name;
    }
    EXPECT_EQ(inventory.GetPreviewImage(AkrSportTwin), inventory.GetPreviewImage(AkrSport));

    const Ref<Object> holder = Object::Make("holder");
    const Ref<StatTrackController> counter = inventory.CreateStatTrackController(holder);
    EXPECT_EQ(counter->GetObject().Parent(), holder);
    EXPECT_FALSE(counter->GetObject().IsActive());
}

TEST(InventoryManagerAlone, IsEmptyWithoutABackEnd) {
    Client client;
    const Client::Scope scope(client);
    InventoryManager::Init();
    const Ref<InventoryManager> inventory = InventoryManager::Instance();
    EXPECT_TRUE(inventory->GetInventoryItems().empty());
    EXPECT_EQ(inventory->GetNewItemsCount(), 0);
    EXPECT_FALSE(inventory->IsInventoryBlocked());
    EXPECT_EQ(inventory->Weapons().at(WeaponId::AKR)->WeaponTeam(), Team::Tr);
    EXPECT_EQ(inventory->GetSkinDefinitions().size(), 277u);

    // Bots meet players with skins at every turn.
    const CapturedLog captured;
    EXPECT_EQ(inventory->GetSkinValue(AkrTiger), SkinValue::None);
    EXPECT_EQ(inventory->GetItemColor(AkrTiger), Colour::Clear);
    EXPECT_EQ(captured.Count("error"), 0);
    Object::DestroyNow(Ref<Object>(&inventory->GetObject()));
}

}  // namespace
}  // namespace game
