/*
 * Checks how numbers and properties of definitions are read, how items are ordered, and how
 * resource paths and prices are written. The first tests build bare definitions by hand. The order
 * test sets up definitions and owned items through its fixture, then starts the manager and sorts
 * what it returns.
 */
#include "inventory/inventory_extension.h"

#include "engine/render/material.h"
#include "inventory/inventory_test.h"
#include "inventory/price_text.h"
#include "inventory/skin_resource_paths.h"

namespace game {
namespace {

using testing::ElementsAre;

// The name "Thing" shows up in the warning that PropertiesAreForgiving expects.
OrvexInventoryItemDefinition With(int32_t id, std::map<std::string, std::string> properties = {}) {
    OrvexInventoryItemDefinition definition;
    definition.Id = id;
    definition.DisplayName = "Thing";
    definition.Properties = std::move(properties);
    return definition;
}

// Tries both ends of each range and numbers just outside, so a shifted limit is noticed.
TEST(InventoryExtension, NumbersTellKinds) {
    using Is = InventoryExtension;
    constexpr std::tuple<const char*, bool (*)(const OrvexInventoryItemDefinition&)> kinds[] = {
        {"badge", Is::IsBadge},      {"case", Is::IsCase},       {"box", Is::IsBox},   {"gift", Is::IsGift},
        {"pack", Is::IsStickerPack}, {"sticker", Is::IsSticker}, {"skin", Is::IsSkin},
    };
    const std::pair<int, const char*> cases[] = {
        {99, ""},          {100, "badge"},    {299, "badge"},   {300, "case"},     {399, "case"},
        {400, "box"},      {499, "box"},      {500, "gift"},    {599, "gift"},     {699, ""},
        {700, "pack"},     {799, "pack"},     {999, ""},        {1000, "sticker"}, {1999, "sticker"},
        {9999, ""},        {10000, "skin"},   {299000, "skin"}, {299001, ""},      {1000000, ""},
        {1000001, "skin"}, {1999999, "skin"}, {2000000, ""},
    };
    for (const auto& [id, expected] : cases) {
        std::string found;
        for (const auto& [name, is] : kinds) {
            // Names are joined, so a number that fits two kinds gives both names and fails.
            if (is(With(id))) found += name;
        }
        EXPECT_EQ(found, expected) << id;
    }
}

TEST(InventoryExtension, PropertiesAreForgiving) {
    Client client;
    const Client::Scope scope(client);
    CapturedLog log;
    // Spaces around the number do no harm and aren't logged.
    EXPECT_EQ(InventoryExtension::GetSkinValue(With(5, {{"value", " 4 "}})), SkinValue::Epic);
    EXPECT_EQ(log.Text(), "");
    // Too high, too low, and text that is no number.
    for (const char* wrong : {"7", "-1", "many", ""}) {
        EXPECT_EQ(InventoryExtension::GetSkinValue(With(5, {{"value", wrong}})), SkinValue::None);
    }
    // A missing property warns as well, which makes the fifth warning after the four of the loop.
    InventoryExtension::GetBadgeValue(With(5));
    EXPECT_EQ(log.Count("warning [InventoryExtension] Definition Thing(5)  has invalid SkinValue"), 5);

    // Starts afresh, so that the checks below see only what GetCollection logs.
    log.Clear();
    EXPECT_EQ(InventoryExtension::GetCollection(With(5)), CollectionId::None);
    EXPECT_EQ(InventoryExtension::GetCollection(With(5, {{"collection", "fable"}})), CollectionId::Fable);
    EXPECT_EQ(log.Text(), "");
    EXPECT_EQ(InventoryExtension::GetCollection(With(5, {{"collection", "fables"}})), CollectionId::None);
    EXPECT_EQ(log.Count("error"), 1);

    log.Clear();
    // Two pieces fail, the empty one between the commas and the x, and each has its own line in
    // the log.
    EXPECT_THAT(InventoryExtension::GetContains(With(5, {{"contains", "301,302,,x"}})),
                ElementsAre(301, 302));
    EXPECT_EQ(log.Text(),
              "error [InventoryExtension] Can't parse \nerror [InventoryExtension] Can't parse x\n");

    EXPECT_TRUE(InventoryExtension::IsCraftable(With(5, {{"craftable", "true"}})));
    EXPECT_FALSE(InventoryExtension::IsCraftable(With(5)));
    // Only a missing property counts as no; a number in place of true or false is refused.
    EXPECT_THROW(InventoryExtension::IsCraftable(With(5, {{"craftable", "1"}})), FormatException);
}

class InventoryOrderTest : public InventoryTest {};

TEST_F(InventoryOrderTest, NewThenContainersKnivesSkinsStickersBadges) {
    const CapturedLog log;
    struct Case {
        int definition;
        int flags;
        const char* value;
        int order;
    };
    // Flags 2 means seen. The skin 44003 has 17 - 5 = 12, the sticker 1101 has 23 - 3 = 20 and the
    // badge 100 has 29 - 2 = 27. 44005 is new, so its rarity 6 is its order, and the knife 72003
    // has 9 in spite of its rarity.
    const Case cases[] = {
        {44005, 0, "6", 6},  {301, 2, "0", 7},   {72003, 2, "6", 9}, {44003, 2, "5", 12}, {44004, 2, "4", 13},
        {44006, 2, "0", 10}, {1101, 2, "3", 20}, {1102, 2, "0", 16}, {100, 2, "2", 27},   {701, 2, "0", 7},
    };
    // Items are numbered from 1 in the order of the cases, so item i + 1 belongs to cases[i].
    int id = 0;
    for (const Case& each : cases) {
        Define(each.definition, {{"value", each.value}});
        Own(++id, each.definition, each.flags);
    }
    // Item 11 is a second 44003. It ties with item 4 at 12 and must stay behind it.
    Own(++id, 44003, 2);
    InventoryManager& inventory = Start();
    for (int i = 0; i < int(std::size(cases)); ++i) {
        EXPECT_EQ(InventoryExtension::GetSortOrder(Item(i + 1)), cases[i].order) << cases[i].definition;
    }
    OrvexInventoryItems items = inventory.GetInventoryItems();
    InventoryExtension::Sort(items);
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(item->Id);
    // Items 2 and 10 tie at 7 and also keep their order.
    EXPECT_THAT(ids, ElementsAre(1, 2, 10, 3, 6, 4, 11, 5, 8, 7, 9));
}

TEST_F(InventoryOrderTest, ResourcesLieWhereTheirNameSays) {
    InventoryManager& inventory = Start();
    const Ref<SkinDefinition> twin = inventory.GetSkinDefinition(InventoryItemId::AKRCarbonStatTrack);
    // The twin that counts kills uses the files of its plain skin: nothing in the path says
    // StatTrack.
    EXPECT_EQ(SkinResourcePaths::GetPbrMaterialPath(*twin), "Inventory/Skins/AKRCarbon/AKRCarbon_PBR");
    EXPECT_EQ(SkinResourcePaths::LoadDiffuseMaterial(*twin)->Name(), "AKRCarbon_Diffuse");
    EXPECT_EQ(
        SkinResourcePaths::GetPreviewPath(*inventory.GetItemDefinition(InventoryItemId::RainbowStickerPack)),
        "Inventory/StickerPack/RainbowStickerPack/RainbowStickerPack_Preview");
    // Boxes have no folder of their own; their pictures lie with the cases.
    EXPECT_EQ(SkinResourcePaths::GetPreviewPath(*inventory.GetItemDefinition(InventoryItemId::OriginBox)),
              "Inventory/Cases/OriginBox/OriginBox_Preview");
    EXPECT_TRUE(CollectionPaths::LoadBackground(*inventory.GetCollectionDefinition(CollectionId::Fable)));
}

TEST(PriceText, DecimalsAreSmaller) {
    Client client;
    const Client::Scope scope(client);
    EXPECT_EQ(PriceText::Format(3), "3.00");
    EXPECT_EQ(PriceText::FormatRich(0.5f), "<size=33>0.5</size>");
    // The whole part and the point get size 33, which leaves 28 for the 5. Below 1, as in the line
    // before, everything has the one size.
    EXPECT_EQ(PriceText::FormatRich(12.5f), "<size=28><size=33>12.</size>5</size>");
    // Without decimals the outer size stays, with nothing of its own to show.
    EXPECT_EQ(PriceText::FormatRich(12), "<size=28><size=33>12</size></size>");
}

}  // namespace
}  // namespace game
