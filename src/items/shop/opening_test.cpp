#include "backend/rpc/connection_error.h"
#include "core/backend/test_answers.h"
#include "items/shop/open_case_controller.h"
#include "items/shop/open_gift_controller.h"
#include "items/shop/shop_test.h"

namespace game {
namespace {

constexpr int originCase = 301;
constexpr int commonSkin = 11001, rareSkin = 11004, epicSkin = 13003, arcaneSkin = 44005;

class OpeningTest : public ShopTest {
protected:
    OpeningTest() {
        Define(originCase, {{"collection", "Origin"}, {"value", "0"}});
        Define(commonSkin, {{"collection", "Origin"}, {"value", "1"}});
        Define(rareSkin, {{"collection", "Origin"}, {"value", "3"}});
        Define(epicSkin, {{"collection", "Origin"}, {"value", "4"}});
        Define(arcaneSkin, {{"collection", "Origin"}, {"value", "6"}});
        Own(1, originCase);
    }
    // Gives this item once it is told to go on.
    void AnswerWith(int definition) {
        backEnd.Answer(
            &InventoryRemoteService::ExchangeInventoryItems,
            [this, definition](const std::string&, const std::vector<schema::currency::CurrencyAmount>&,
                               const std::vector<int32_t>&) {
                ++asked;
                while (!mayAnswer) std::this_thread::yield();
                schema::inventory::ExchangeResult result;
                result.add_inventoryitems()->set_id(2);
                result.mutable_inventoryitems(0)->set_itemdefinitionid(definition);
                result.mutable_inventoryitems(0)->set_quantity(1);
                return result;
            });
    }
    // The one that lies nearest to the middle of the screen.
    static std::string NameInTheMiddle(const Component& screen) {
        const Object& strip = *screen.GetObject().FindDeep("LayoutTransform");
        const float middle = canvasWidth / 2;
        const Object* nearest = nullptr;
        for (const Ref<Object>& cell : strip.Children()) {
            if (!nearest || std::abs(cell->Position().x - middle) < std::abs(nearest->Position().x - middle))
                nearest = cell.Get();
        }
        return nearest->Find<InventoryItemView>()->GetName();
    }
    static constexpr float canvasWidth = 1920;

    std::atomic<int> asked{0};
    std::atomic<bool> mayAnswer{false};
    std::atomic<int> answered{0};
};

TEST_F(OpeningTest, TheRouletteStopsAtWhatTheBackEndGave) {
    AnswerWith(arcaneSkin);
    Start();
    const Ref<OpenCaseController> screen = Show<OpenCaseController>("OpenCaseController");
    const Ref<RouletteView> roulette = FindIn<RouletteView>(*screen, "RouletteView");
    for (const float frame : {1 / 60.0f, 1 / 23.0f, 1 / 4.0f}) {
        mayAnswer = false;
        service->Load();
        screen->Open(service->GetInventoryItem(1));
        Step(20);
        Tap(FindIn<Button>(*screen, "SpinButton"));
        EXPECT_TRUE(StepUntilAnswered([&] { return asked == 1; }));
        Step(90, frame);
        EXPECT_TRUE(roulette->IsPlaying());
        // Nobody leaves, and nobody pays twice.
        Tap(FindIn<Button>(*screen, "SpinButton"));
        Tap(FindIn<CloseButton>(*screen, "CloseButton"));
        EXPECT_TRUE(screen->IsOpen());
        EXPECT_EQ(asked, 1);

        mayAnswer = true;
        for (int i = 0; i < 2000 && roulette->IsPlaying(); ++i) {
            Step(1, frame);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        EXPECT_FALSE(roulette->IsPlaying());
        EXPECT_EQ(NameInTheMiddle(*screen), "Item44005") << frame;
        screen->Close();
        Step(30);
        asked = 0;
    }
}

// A notice that is tapped leads elsewhere at any time.
TEST_F(OpeningTest, TheScreenMayBeClosedFromOutsideWhileItIsBusy) {
    AnswerWith(arcaneSkin);
    Start();
    const Ref<OpenCaseController> screen = Show<OpenCaseController>("OpenCaseController");
    const auto spin = [&] {
        asked = 0;
        service->Load();
        screen->Open(service->GetInventoryItem(1));
        Step(20);
        Tap(FindIn<Button>(*screen, "SpinButton"));
        EXPECT_TRUE(StepUntilAnswered([&] { return asked == 1; }));
    };
    spin();
    screen->Close();
    mayAnswer = true;
    // The answer comes while the screen fades.
    for (int i = 0; i < 100; ++i) {
        Step(1, 0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Step(20);

    spin();
    EXPECT_TRUE(
        StepUntilAnswered([&] { return !FindIn<RouletteView>(*screen, "RouletteView")->IsPlaying(); }));
    // The result is shown for 2.65 s.
    Step(162);
    EXPECT_TRUE(screen->IsOpen());
    screen->Close();
    Step(20);
}

// What was asked for before the screen was closed is answered late.
TEST_F(OpeningTest, TheRouletteStopsAtWhatCameOutOfThisCase) {
    backEnd.Answer(
        &InventoryRemoteService::ExchangeInventoryItems,
        [&](const std::string&, const std::vector<schema::currency::CurrencyAmount>&,
            const std::vector<int32_t>&) {
            const int number = ++asked;
            while (answered < number) std::this_thread::yield();
            schema::inventory::ExchangeResult result;
            result.add_inventoryitems()->set_id(number + 1);
            result.mutable_inventoryitems(0)->set_itemdefinitionid(number == 1 ? commonSkin : arcaneSkin);
            result.mutable_inventoryitems(0)->set_quantity(1);
            return result;
        });
    Start();
    const Ref<OpenCaseController> screen = Show<OpenCaseController>("OpenCaseController");
    const Ref<RouletteView> roulette = FindIn<RouletteView>(*screen, "RouletteView");
    for (int i = 0; i < 2; ++i) {
        screen->Close();
        Step(20);
        service->Load();
        screen->Open(service->GetInventoryItem(1));
        Step(20);
        Tap(FindIn<Button>(*screen, "SpinButton"));
        if (i == 0) EXPECT_TRUE(StepUntilAnswered([&] { return asked == 1; }));
    }
    answered = 1;
    Step(400);
    EXPECT_TRUE(roulette->IsPlaying());
    answered = 2;
    EXPECT_TRUE(StepUntilAnswered([&] { return !roulette->IsPlaying(); }));
    EXPECT_EQ(NameInTheMiddle(*screen), "Item44005");
    screen->Close();
    Step(20);
}

TEST_F(OpeningTest, WhatGoesWrongIsToldAndClosesTheScreen) {
    Start();
    const Ref<OpenCaseController> screen = Show<OpenCaseController>("OpenCaseController");
    const struct {
        std::function<void()> fail;
        const char* told;
    } cases[] = {
        {[] { throw ConnectionFailedException(); }, "Dialogs/MayHaveWorked"},
        {[] { throw NotEnoughRecipeComponentsRpcException(); }, "Dialogs/RequestFailed"},
        // The case is used up, and there was nothing in it.
        {[] {}, "Dialogs/RequestFailed"},
    };
    for (const auto& [fail, told] : cases) {
        backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                       [&](const std::string&, const std::vector<schema::currency::CurrencyAmount>&,
                           const std::vector<int32_t>&) {
                           fail();
                           return schema::inventory::ExchangeResult();
                       });
        service->Load();
        screen->Open(service->GetInventoryItem(1));
        Step(20);
        Tap(FindIn<Button>(*screen, "SpinButton"));
        EXPECT_TRUE(StepUntilAnswered([&] { return !screen->IsOpen(); }));
        EXPECT_EQ(DialogTexts(),
                  std::vector{LocalizedTexts::Inventory::OpenCaseError() + ": " + Term(told)()});
        Scenes::FindComponent<Dialog>()->Hide();
        Step(30);
    }
}

TEST_F(OpeningTest, ACaseListsWhatItMayHoldTheCommonestFirst) {
    Start();
    const Ref<OpenCaseController> screen = Show<OpenCaseController>("OpenCaseController");
    screen->Open(service->GetInventoryItemDefinition(originCase));
    Step(20);
    std::vector<std::string> names;
    for (const Ref<InventoryItemView>& cell :
         screen->GetObject().FindDeep("Contents")->FindAllInChildren<InventoryItemView>())
        names.push_back(cell->GetName());
    EXPECT_EQ(names, (std::vector<std::string>{"Item11004", "Item13003", "Item44005"}));
    EXPECT_EQ(TextOf(*screen, "ButtonText"), LocalizedTexts::Inventory::PurchaseDialogBuy());
}

TEST_F(OpeningTest, StripsFollowTheWeights) {
    const auto item = [](int id) {
        const auto made = std::make_shared<OrvexInventoryItemDefinition>();
        made->Id = id;
        return made;
    };
    const RouletteView::Items from{item(0), item(1), item(2)};
    const auto count = [&](const std::vector<int32_t>& weights) {
        std::vector<int> counts(3);
        for (const ItemDefinitionRef& drawn : RouletteView::Draw(from, weights, 4000)) ++counts[drawn->Id];
        return counts;
    };
    const std::vector<int> even = count({1, 1, 2});
    EXPECT_NEAR(even[0], 1000, 200);
    EXPECT_NEAR(even[2], 2000, 200);
    EXPECT_EQ(count({}), (std::vector<int>{4000, 0, 0}));
    EXPECT_EQ(count({-5, 1, 1})[0], 0);
    EXPECT_EQ(count({3})[0], 4000);
    // More weights than items: whole strips all the same.
    const std::vector<int> more = count({1, 0, 0, 1});
    EXPECT_EQ(more[0], 4000);
    EXPECT_TRUE(RouletteView::Draw({}, {1}, 5).empty());
}

}  // namespace
}  // namespace game
