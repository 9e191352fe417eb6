/*
 * Takes the screens for cases, gold, promo codes and coins through taps and typing, with a test
 * back end behind them. Each test shows its screen after Start, acts on it, and steps the program
 * until an answer has arrived. The checks look at two sides: what the player reads, and what was
 * sent. Since sent requests pile up, they are taken away before the part that a test wants to look
 * at.
 */
#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "core/backend/test_answers.h"
#include "items/shop/buy_case_controller.h"
#include "items/shop/coin_currency_controller.h"
#include "items/shop/gold_currency_controller.h"
#include "items/shop/promocode_tab_controller.h"
#include "items/shop/shop_test.h"

namespace game {
namespace {

class CurrencyScreensTest : public ShopTest {
protected:
    // The player has 100 of each.
    CurrencyScreensTest() {
        // Added on construction, so that both services are there before a test calls Start.
        Add<OrvexSettingsService>();
        Add<OrvexStorageService>();
    }
};

TEST_F(CurrencyScreensTest, ThePriceFollowsTheCount) {
    Define(301, {{"collection", "Origin"}}, {{101, 2.5f}, {102, 7}});
    Define(302, {{"collection", "Furious"}}, {{103, 1}});
    Start();
    const Ref<BuyCaseController> screen = Show<BuyCaseController>("BuyCaseController");
    // The only price of item 302 is in currency 103. Open has to throw for it and leave the screen
    // closed.
    EXPECT_THROW(screen->Open(service->GetInventoryItemDefinition(302)), Exception);
    EXPECT_FALSE(screen->IsOpen());
    screen->Open(service->GetInventoryItemDefinition(301));
    Step(20);
    EXPECT_EQ(TextOf(*screen, "CostText"), "2.5");
    const Ref<IntSlider> count = FindIn<IntSlider>(*screen, "CountSlider");
    // Three cases at 2.5 each make 7.5.
    count->SetValue(3);
    EXPECT_EQ(TextOf(*screen, "CostText"), "7.5");
    EXPECT_FALSE(FindIn<Text>(*screen, "NotEnoughFundsText")->GetObject().IsActive());
    screen->Close();
    Step(30);

    service->CreateInventoryOps().RemoveAmount(101, 99);
    InventoryOps ops = service->CreateInventoryOps();
    ops.RemoveAmount(101, 99);
    ops.Apply();
    screen->Open(service->GetInventoryItemDefinition(301));
    Step(20);
    // Opening again puts the count back from 3 to 1, and even one case at 2.5 is now more than the
    // player can pay.
    EXPECT_EQ(count->GetValue(), 1);
    EXPECT_TRUE(FindIn<Text>(*screen, "NotEnoughFundsText")->GetObject().IsActive());
    // Drops the calls made so far, so that an empty list below means that the tap on the button
    // sent nothing.
    backEnd.TakeCalls();
    Tap(FindIn<Button>(*screen, "BuyButton"));
    Step(5);
    EXPECT_TRUE(backEnd.TakeCalls().empty());
    EXPECT_TRUE(screen->IsOpen());
}

TEST_F(CurrencyScreensTest, MissingGoldIsNamedUntilItIsThere) {
    Start();
    const Ref<GoldCurrencyController> screen = Show<GoldCurrencyController>("GoldCurrencyController");
    screen->Open(117.5f);
    Step(20);
    const Ref<Text> line = FindIn<Text>(*screen, "NotEnoughFundsText");
    EXPECT_EQ(line->GetText(), "You need <color=#FFB224>G 117.5</color> more");
    // Empties the list, so that the comparison at the end sees the two packs and nothing from
    // before.
    TakeSent();
    const auto take = [&](const char* pack) {
        Tap(FindIn<Button>(*screen, pack));
        // A pack counts as taken once no dialog is left.
        EXPECT_TRUE(StepUntilAnswered([&] { return Scenes::FindComponents<Dialog>().empty(); }));
        Step(3);
    };
    // 117.5 less 100 leaves 17.5. The next 500 brings the amount to -482.5, and the line is hidden
    // for 0 and below.
    take("GoldPack100");
    EXPECT_EQ(line->GetText(), "You need <color=#FFB224>G 17.5</color> more");
    take("GoldPack500");
    EXPECT_FALSE(line->GetObject().IsActive());
    EXPECT_EQ(TakeSent(), (std::vector<std::string>{"RECIPE_GOLD_PACK_100", "RECIPE_GOLD_PACK_500"}));
    screen->Close();
    Step(30);
    // Closing has set the amount back to 0, so opening without one must not bring the old line
    // back.
    screen->Open();
    EXPECT_FALSE(line->GetObject().IsActive());
}

TEST_F(CurrencyScreensTest, CodesAreSentAsTheyWereTyped) {
    Start();
    const Ref<PromocodeTabController> screen = Show<PromocodeTabController>("PromocodeTabController");
    screen->Open();
    Step(20);
    const Ref<InputField> field = FindIn<InputField>(*screen, "InputField");
    const auto redeem = [&](const char* code) {
        Tap(field);
        TypeText(code);
        Tap(FindIn<Button>(*screen, "RedeemButton"));
    };
    // The leading space, the inner one and the capital all have to arrive unchanged. The field is
    // emptied on success, which is what the wait looks for.
    redeem(" wel Come");
    EXPECT_TRUE(StepUntilAnswered([&] { return field->GetText().empty(); }));
    EXPECT_EQ(TakeSent(), std::vector<std::string>{"PROMOCODE_ wel Come"});

    // Each refusal is told in words of its own, and a code that isn't known stays to be put right.
    backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                   [&](const std::string& code, const std::vector<schema::currency::CurrencyAmount>&,
                       const std::vector<int32_t>&) -> schema::inventory::ExchangeResult {
                       // The code arrives with its prefix, as in the request above. One code is
                       // refused as used and the others as not found, which gives two different
                       // texts.
                       if (code == "PROMOCODE_used") throw RecipeExecutionIntervalRpcException();
                       throw ExchangeRecipeNotFoundRpcException();
                   });
    const struct {
        const char* typed;
        const char* told;
        const char* left;
    } refusals[] = {{"", "Shop/CodeUnknown", ""},
                    {"nothing", "Shop/CodeUnknown", "nothing"},
                    {"used", "Shop/CodeUsed", ""}};
    for (const auto& [typed, told, left] : refusals) {
        // An unknown code stays in the field, so without this "used" would be typed into a field
        // that still holds "nothing".
        field->SetText("");
        redeem(typed);
        // The wait box has no button.
        EXPECT_TRUE(StepUntilAnswered([] {
            const Ref<Dialog> dialog = Scenes::FindComponent<Dialog>();
            return dialog && dialog->GetObject().FindInChildren<Button>() && DialogTexts().size() == 1;
        }));
        EXPECT_EQ(DialogTexts().at(0), LocalizedTexts::Common::Error() + ": " + Term(told)());
        EXPECT_EQ(field->GetText(), left);
        // The wait asks for exactly one dialog text, so this dialog has to go before the next code
        // is tried.
        Scenes::FindComponent<Dialog>()->Hide();
        Step(5);
    }
}

TEST_F(CurrencyScreensTest, OnlyRewardsThatWereGivenCountAgainstTheLimit) {
    VideoAdsManager::Init();
    Start();
    const Ref<CoinCurrencyController> screen = Show<CoinCurrencyController>("CoinCurrencyController");
    screen->Open();
    Step(20);
    // With no ad at hand the pack shows this text until the limit is reached, so a change of the
    // text tells that the limit has set in.
    const std::string nothing = Term("Inventory/CoinsNoVideos")();
    EXPECT_EQ(TextOf(*screen, "WatchVideoPack/Description"), nothing);
    const auto watch = [&](bool isGiven) {
        // An answer that returns normally stands for a reward that was given; the exception is a
        // refusal.
        backEnd.Answer(&AdsRemoteService::GiveAdReward, [isGiven](const std::string&) {
            if (!isGiven) throw RecipeExecutionIntervalRpcException();
        });
        // Called directly, as if an ad had just been watched to its end.
        screen->OnVideoAdComplete();
        std::string told;
        EXPECT_TRUE(StepUntilAnswered([&] {
            const std::vector<std::string> texts = DialogTexts();
            // Written on each pass with a single text, so it ends up holding the words of the
            // dialog that has a button, not those of the wait box.
            if (texts.size() == 1) told = texts[0];
            return texts.size() == 1 && Scenes::FindComponent<Dialog>()->GetObject().FindInChildren<Button>();
        }));
        Scenes::FindComponent<Dialog>()->Hide();
        Step(5);
        return told;
    };
    // Six refusals are one more than the default limit of 5. If they counted, the text below would
    // already have changed.
    for (int i = 0; i < 6; ++i)
        EXPECT_EQ(watch(false), LocalizedTexts::Common::Error() + ": " + Term("Dialogs/NotAgainYet")());
    EXPECT_EQ(TextOf(*screen, "WatchVideoPack/Description"), nothing);
    for (int i = 0; i < CoinCurrencyController::DefaultVideoAdsLimit; ++i) {
        // Checked before each reward, so the text has to hold with 0 to 4 rewards given and change
        // only after the fifth.
        EXPECT_EQ(TextOf(*screen, "WatchVideoPack/Description"), nothing);
        EXPECT_EQ(watch(true), LocalizedTexts::Common::Success() + ": " +
                                   LocalizedTexts::Inventory::CoinsThanksForWatching());
    }
    EXPECT_EQ(TextOf(*screen, "WatchVideoPack/Description"),
              LocalizedTexts::Inventory::VideoAdsLimitExceeded());
}

}  // namespace
}  // namespace game
