/*
 * Pins down the generated list of identifiers and the places by which skins travel. The counts and
 * places are fixed numbers, so adding an identifier means changing them here too.
 */
#include "inventory/inventory_item_id.h"

#include <gtest/gtest.h>

#include "inventory/collection_id.h"
#include "inventory/inventory_item_id_table.h"

namespace game {
namespace {

// Counts both ends of the range.
int CountFrom(int first, int last) {
    return int(std::ranges::count_if(InventoryItemIdEnumNames, [&](const EnumName& name) {
        return name.value >= first && name.value <= last;
    }));
}

TEST(InventoryItemId, ListIsWhole) {
    // The ranges below add up to 393, and None makes 394, so no identifier lies outside them.
    EXPECT_EQ(std::size(InventoryItemIdEnumNames), 394u);
    EXPECT_EQ(CountFrom(100, 299), 34);
    EXPECT_EQ(CountFrom(300, 399), 5);
    EXPECT_EQ(CountFrom(400, 499), 5);
    EXPECT_EQ(CountFrom(500, 599), 1);
    EXPECT_EQ(CountFrom(600, 899), 5);
    EXPECT_EQ(CountFrom(1000, 1999), 66);
    EXPECT_EQ(CountFrom(10000, 299000), 195);
    EXPECT_EQ(CountFrom(1000001, 1999999), 82);
    // Each twin that counts kills is called after its skin.
    for (const EnumName& twin : InventoryItemIdEnumNames) {
        if (twin.value < 1000000) continue;
        // Taking 1000000 off a twin's number must lead to its plain skin, whose name starts the
        // twin's name.
        const std::string name = ToText(InventoryItemId(twin.value - 1000000));
        EXPECT_TRUE(twin.name == name + "StatTrack" || twin.name == name + "_StatTrack") << twin.name;
    }
}

TEST(InventoryItemId, TravelsAsItsPlace) {
    // Places follow from the counts above: None is 0, the 34 badges take 1 to 34, so the first
    // case has 35. The first skin has 117, and 195 skins later the first twin has 312.
    const std::pair<InventoryItemId, int> cases[] = {
        {InventoryItemId::None, 0},
        {InventoryItemId::MedalAssistanceBronze, 1},
        {InventoryItemId::OriginCase, 35},
        {InventoryItemId::GoldSkull, 51},
        {InventoryItemId::G22PixelCamouflage, 117},
        {InventoryItemId::G22NestStatTrack, 312},
        {InventoryItemId::FabM_Parrot_StatTrack, 393},
    };
    for (const auto& [id, place] : cases) {
        EXPECT_EQ(InventoryItemIdTable::GetShortId(id), place);
        EXPECT_EQ(InventoryItemIdTable::GetInventoryItemId(int16_t(place)), id);
    }
    for (const int unknown : {-1, 99, 900, 2000000}) {
        EXPECT_EQ(InventoryItemIdTable::GetShortId(InventoryItemId(unknown)), 0);
    }
    // One past the last place, a negative one, and the largest that int16_t holds.
    for (const int outside : {394, -1, 32767}) {
        EXPECT_EQ(InventoryItemIdTable::GetInventoryItemId(int16_t(outside)), InventoryItemId::None);
    }
}

TEST(CollectionId, HasTheBackEndsNumbers) {
    EXPECT_EQ(std::size(CollectionIdEnumNames), 43u);
    EXPECT_EQ(int(CollectionId::Fable), 9);
    EXPECT_EQ(int(CollectionId::Outcast), 42);
    // Spaces and letter case don't matter when a name is read.
    EXPECT_EQ(ParseEnum<CollectionId>(" skirmora_2 ", true), CollectionId::Skirmora_2);
}

}  // namespace
}  // namespace game
