#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "core/backend/test_answers.h"
#include "engine/objects/scene.h"
#include "engine/text/culture.h"
#include "market/market_test.h"
#include "market/trade/create_purchase_by_sale_controller.h"
#include "market/trade/create_purchase_controller.h"
#include "market/trade/create_sale_controller.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

namespace proto = schema::marketplace;

class CreateRequestsTest : public MarketTest {
protected:
    Ref<CreateSaleController> OpenSale() {
        const Ref<CreateSaleController> screen = Make<CreateSaleController>("UI/Market/CreateSale");
        screen->Open(service->GetInventoryItem(1));
        return screen;
    }
    // Three offers, of 12.50 gold and more.
    TradeRef SkinTrade() {
        const auto trade = std::make_shared<OrvexMarketplaceTrade>();
        trade->ItemDefinitionId = Skin;
        trade->Definition = service->GetInventoryItemDefinition(Skin);
        trade->SalesCount = 3;
        trade->SalePrice = 12.5f;
        return trade;
    }
    // What the dialog says, once there is one.
    std::string TakeMessage() {
        if (!StepUntilAnswered([] { return !Scenes::FindComponents<Dialog>().empty(); })) return "no dialog";
        const Ref<Dialog> dialog = Scenes::FindComponents<Dialog>()[0];
        const std::string text = dialog->GetObject().FindDeep("Text")->Find<Text>()->GetText();
        dialog->Hide();
        Loop::Step(0.016f);
        return text;
    }
};

TEST_F(CreateRequestsTest, ASellerSeesToTheHundredthWhatTheyGet) {
    OpenSale();
    const Ref<Button> confirm = Find("Confirm")->Find<Button>();
    const auto price = [&] { return Find("PriceField")->FindDeep("Field")->Find<InputField>()->GetText(); };
    const auto received = [&] { return Find("Received")->FindDeep("Field")->Find<InputField>()->GetText(); };
    EXPECT_EQ(price() + " " + received(), "0.00 0.00");
    EXPECT_FALSE(confirm->IsInteractable());
    EXPECT_TRUE(Find("Invalid")->IsActive());
    // What can't be a price leaves the one before.
    const char* const cases[][3] = {
        {"ten", "0.00", "0.00"},     {"10", "10.00", "9.50"},       {"2.5", "2.50", "2.38"},
        {"10.125", "10.13", "9.62"}, {"0.1", "10.13", "9.62"},      {"0.11", "0.11", "0.01"},
        {"", "0.11", "0.01"},        {"999999.99", "0.11", "0.01"}, {"-3", "0.11", "0.01"},
        {"inf", "0.11", "0.01"},
    };
    for (const auto& [typed, shown, gets] : cases) {
        Type("PriceField/Field", typed);
        EXPECT_EQ(price() + " " + received(), std::string(shown) + " " + gets) << typed;
    }
    EXPECT_TRUE(confirm->IsInteractable());
    EXPECT_FALSE(Find("Invalid")->IsActive());
}

TEST_F(CreateRequestsTest, WhatAPriceMeansIsSeenWhileItIsTyped) {
    OpenSale();
    Find("PriceField/Field")->Find<InputField>()->StartEditing();
    TypeText("10");
    EXPECT_EQ(Find("Received")->FindDeep("Field")->Find<InputField>()->GetText(), "9.50");
    EXPECT_TRUE(Find("Confirm")->Find<Button>()->IsInteractable());
    EXPECT_FALSE(Find("Invalid")->IsActive());
}

TEST_F(CreateRequestsTest, TheTapThatEndsARefusedEditAsksForNothing) {
    const Ref<CreateSaleController> sale = OpenSale();
    const auto typeOver = [&](const char* field, const char* text) {
        Find(field)->Find<InputField>()->StartEditing();
        TypeText(text);
    };
    typeOver("PriceField/Field", "10");
    PressKey(Key::Return);
    typeOver("PriceField/Field", "0.05");
    Press("Confirm");
    // The price before is back, for the next tap.
    EXPECT_EQ(Find("PriceField/Field")->Find<InputField>()->GetText(), "10.00");
    EXPECT_TRUE(Find("Confirm")->Find<Button>()->IsInteractable());
    EXPECT_FALSE(Find("Wait")->IsActive());
    Object::DestroyNow(Ref<Object>(&sale->GetObject()));

    const Ref<CreatePurchaseController> order = Make<CreatePurchaseController>("UI/Market/CreatePurchase");
    order->Open(SkinTrade());
    typeOver("QuantityField/Field", "1001");
    Press("Confirm");
    EXPECT_EQ(Find("QuantityField/Field")->Find<InputField>()->GetText(), "1");
    EXPECT_FALSE(Find("Wait")->IsActive());
    Press("Confirm");
    EXPECT_TRUE(Find("Wait")->IsActive());
}

TEST_F(CreateRequestsTest, PricesHaveTheCommaOfTheirLanguage) {
    Culture::SetCurrent(Culture::Find("ru"));
    OpenSale();
    const Ref<InputField> field = Find("PriceField")->FindDeep("Field")->Find<InputField>();
    EXPECT_EQ(field->GetText(), "0,00");
    Type("PriceField/Field", "10,5");
    EXPECT_EQ(field->GetText(), "10,50");
}

TEST_F(CreateRequestsTest, TheScreenEndsWithItsOwnRequestOnly) {
    // The back end answers when this is true. Its events may be on their way before that.
    const auto mayAnswer = std::make_shared<std::atomic<bool>>(false);
    backEnd.Answer(&MarketplaceRemoteService::CreateSaleRequest,
                   [=](const proto::CreateSaleRequestArgs& args) {
                       while (!*mayAnswer) std::this_thread::yield();
                       return "sale " + std::to_string(args.itemid());
                   });
    const auto tellOpened = [&](const char* id) {
        const auto request = std::make_shared<OrvexMarketplaceOpenRequest>();
        request->RequestId = id;
        market->PlayerRequestOpenedEvent.Invoke({request});
        Loop::Step(0.016f);
    };
    const Ref<CreateSaleController> screen = OpenSale();
    Type("PriceField/Field", "5");
    Press("Confirm");
    EXPECT_TRUE(Find("Wait")->IsActive());
    tellOpened("other");
    tellOpened("sale 1");
    EXPECT_TRUE(screen->IsOpen());
    *mayAnswer = true;
    EXPECT_TRUE(StepUntilAnswered([&] { return !screen->IsOpen(); }));

    // The answer to a request whose screen was closed means nothing to the next one.
    *mayAnswer = false;
    screen->Open(service->GetInventoryItem(2));
    Type("PriceField/Field", "5");
    Press("Confirm");
    screen->Close();
    screen->Open(service->GetInventoryItem(3));
    *mayAnswer = true;
    EXPECT_TRUE(StepUntilAnswered([&] { return market->GetProcessingRequests().size() == 2; }));
    tellOpened("sale 2");
    EXPECT_TRUE(screen->IsOpen());
    EXPECT_FALSE(Find("Wait")->IsActive());
}

TEST_F(CreateRequestsTest, EachRefusalIsASentence) {
    std::exception_ptr failure;
    backEnd.Answer(
        &MarketplaceRemoteService::CreatePurchaseRequestBySale,
        [&](const proto::CreatePurchaseBySaleArgs&) -> std::string { std::rethrow_exception(failure); });
    const Ref<CreatePurchaseBySaleController> screen =
        Make<CreatePurchaseBySaleController>("UI/Market/BuySale");
    const auto sale = std::make_shared<OrvexMarketplaceOpenRequest>();
    sale->Type = OrvexMarketplaceRequestType::Sale;
    sale->Definition = service->GetInventoryItemDefinition(Skin);
    sale->Price = 5;
    const auto refusal = [](int code) { return RpcException::Make(0, code, {}); };
    const std::pair<std::exception_ptr, std::string> cases[] = {
        {refusal(3306), "This offer is gone. Somebody was faster"},
        {refusal(3303), "You don't have enough gold"},
        {refusal(500), "That didn't work. Please try again"},
        // Whoever buys again at once may pay twice.
        {std::make_exception_ptr(RequestTimeoutException("late")), Term("Dialogs/MayHaveWorked")()}};
    for (const auto& [told, text] : cases) {
        failure = told;
        screen->Open(sale);
        Press("Confirm");
        EXPECT_EQ(TakeMessage(), text);
        EXPECT_FALSE(screen->IsOpen());
    }
}

TEST_F(CreateRequestsTest, AnOrderBeginsAtTheLowestPriceAndIsOnlyMadeOnce) {
    const Ref<CreatePurchaseController> screen = Make<CreatePurchaseController>("UI/Market/CreatePurchase");
    screen->Open(SkinTrade());
    const auto shown = [&] {
        return Find("PriceField/Field")->Find<InputField>()->GetText() + " * " +
               Find("QuantityField/Field")->Find<InputField>()->GetText() + " = " + TextOf("Total") +
               (Find("Invalid")->IsActive() ? " invalid" : "") +
               (Find("TooMuch")->IsActive() ? " too much" : "");
    };
    EXPECT_EQ(shown(), "12.50 * 1 = 12.50");
    const struct {
        const char* field;
        const char* typed;
        const char* result;
    } cases[] = {
        {"QuantityField/Field", "8", "12.50 * 8 = 100.00"},
        {"QuantityField/Field", "9", "12.50 * 9 = 112.50 too much"},
        {"QuantityField/Field", "1001", "12.50 * 1 = 12.50"},
        {"PriceField/Field", "0.125", "0.12 * 1 = 0.12"},
        {"PriceField/Field", "0.1", "0.10 * 1 = 0.10 invalid"},
        {"PriceField/Field", "-1", "12.50 * 1 = 12.50"},
    };
    for (const auto& [field, typed, result] : cases) {
        Type(field, typed);
        EXPECT_EQ(shown(), result) << typed;
    }
    // The total follows each character.
    Find("QuantityField/Field")->Find<InputField>()->StartEditing();
    TypeText("3");
    EXPECT_EQ(shown(), "12.50 * 3 = 37.50");
    Find("PriceField/Field")->Find<InputField>()->StartEditing();
    TypeText("2");
    EXPECT_EQ(shown(), "2 * 3 = 6.00");

    proto::OnPlayerRequestOpenedEvent event;
    *event.mutable_request() = Sale("order", 5, "me");
    event.mutable_request()->set_type(proto::PURCHASE_REQUEST);
    backEnd.Push(&MarketplaceRemoteEventListener::OnPlayerRequestOpened, event);
    backEnd.TakeCalls();
    Press("Confirm");
    EXPECT_EQ(TakeMessage(), "You already have an order for this item");
    EXPECT_TRUE(backEnd.TakeCalls().empty());
    EXPECT_TRUE(screen->IsOpen());
}

}  // namespace
}  // namespace game
