/*
 * Checks which skins are offered together, and that a selection made over two pages reaches the
 * back end as one request. Items are defined and given to the player before Start; the second test
 * then works the screen through taps alone.
 */
#include "items/shop/craft_controller.h"

#include "core/backend/test_answers.h"
#include "items/shop/shop_test.h"

namespace game {
namespace {

using Properties = std::map<std::string, std::string>;

class CraftTest : public ShopTest {
protected:
    static Properties Kind(const char* collection, const char* value) {
        return {{"collection", collection}, {"value", value}, {"craftable", "True"}};
    }
    std::vector<int> IdsFor(int item) {
        std::vector<int> ids;
        for (const InventoryItemRef& partner : CraftController::GetInventoryItems(Item(item)))
            ids.push_back(partner->Id);
        return ids;
    }
};

TEST_F(CraftTest, OnlySkinsOfOneKindGoTogether) {
    Define(11001, Kind("Origin", "2"));
    Define(12001, Kind("Origin", "2"));
    Define(11004, Kind("Origin", "3"));
    Define(11002, Kind("Furious", "2"));
    Define(1034001, Kind("Origin", "2"));
    Define(34001, {{"collection", "Origin"}, {"value", "2"}});
    Own(1, 11001);
    Own(2, 12001, InventoryItemFlags::EquippedForCt);
    Own(3, 11004);
    Own(4, 11002);
    Own(5, 1034001);
    Own(6, 34001);
    Own(7, 11001);
    Start();
    // Items 1 and 7 are two copies of one skin, and 2 is offered although it is equipped. Value
    // rules out 3, collection 4, and the absent craftable property 6. Item 5 has the same
    // properties as 1, so its StatTrack state has to set it apart.
    EXPECT_EQ(IdsFor(1), (std::vector{2, 7}));
    EXPECT_EQ(IdsFor(7), (std::vector{1, 2}));
    EXPECT_EQ(IdsFor(5), std::vector<int>());
}

TEST_F(CraftTest, TenAreChosenOnAllPagesAndGiven) {
    Define(11001, Kind("Origin", "2"));
    for (int id = 1; id <= 25; ++id) Own(id, 11001);
    Start();
    const Ref<CraftController> screen = Show<CraftController>("CraftController");
    screen->Open(service->GetInventoryItem(3));
    Step(20);
    const Ref<Button> craft = FindIn<Button>(*screen, "CraftButton");
    const auto tapCells = [&](int first, int count) {
        std::vector<Ref<CraftItemView>> cells = screen->GetObject().FindAllInChildren<CraftItemView>();
        for (int i = first; i < first + count; ++i) Tap(cells.at(i));
    };
    // Cell 0 holds item 3, already selected, so these five taps make six.
    tapCells(1, 5);
    Tap(FindIn<Button>(*screen, "NextButton"));
    EXPECT_FALSE(craft->IsInteractable());
    // The last one is too many.
    tapCells(0, 5);
    EXPECT_TRUE(craft->IsInteractable());
    EXPECT_EQ(TextOf(*screen, "SelectedCountText"), LocalizedTexts::Common::Selected() + "  10 / 10");
    // Taking one out leaves nine; the fifth cell, refused before, then fits as the tenth.
    tapCells(0, 1);
    EXPECT_FALSE(craft->IsInteractable());
    tapCells(4, 1);
    TakeSent();
    Tap(craft);
    EXPECT_TRUE(StepUntilAnswered([&] { return !screen->IsOpen(); }));
    const std::vector<std::string> requests = TakeSent();
    ASSERT_EQ(requests.size(), 1);
    EXPECT_TRUE(requests[0].starts_with("CRAFT_UNCOMMON_ORIGIN 3 1 2 4 5 6 ")) << requests[0];
    // Ten spaces stand for ten ids after the recipe's name.
    EXPECT_EQ(std::count(requests[0].begin(), requests[0].end(), ' '), 10);
}

}  // namespace
}  // namespace game
