#include "ui/ui_sample.h"

#include "core/texts/localized_texts.h"
#include "ui/dialogs/emoji_dialog.h"
#include "ui/lists/lists_sample.h"
#include "ui/ui_test.h"

namespace game {
namespace {

// A walk through the menu that "./run --sample ui" shows, with a finger.
class UiSampleTest : public UiTest {
protected:
    UiSampleTest() {
        Object::DestroyNow(canvas);
        menu = MenuSample::Make();
        Step(30);
    }
    template <class T>
    Ref<T> Open(int tab) {
        Tap(menu->_tabButtons[tab]);
        Step(30);
        EXPECT_TRUE(menu->_screens[tab]->IsOpen());
        return Ref<T>(dynamic_cast<T*>(menu->_screens[tab].Kept()));
    }
    // The dialog on top; missing when there is none.
    static Ref<Dialog> Top() {
        const auto dialogs = Scenes::FindComponents<Dialog>();
        return dialogs.empty() ? nullptr : dialogs.back();
    }
    static void Press(int button) {
        Step(30);
        Tap(Top()->GetObject().FindAllInChildren<Button>()[button]);
        Step(5);
    }

    Ref<MenuSample> menu;
};

TEST_F(UiSampleTest, Armoury) {
    const Ref<ArmourySample> armoury = Open<ArmourySample>(0);
    EXPECT_EQ(armoury->RowCount(), 6);
    Tap(*armoury->_content->GetObject().Child(2));
    EXPECT_EQ(armoury->_name->GetText(), "M4");
    Tap(armoury->_kindTabs[3]);
    EXPECT_EQ(armoury->RowCount(), 4);
    armoury->_search->SetText("M");
    EXPECT_EQ(armoury->RowCount(), 8);

    Tap(armoury->_moreButton);
    Step(30);
    Tap(armoury->_menu->GetObject().FindAllInChildren<PopupItemView>()[2]);
    EXPECT_EQ(armoury->_kind->GetText(), "Sell");
    EXPECT_FALSE(armoury->_menu->IsVisible());
    Tap(armoury->_equipButton);
    Press(0);
    EXPECT_FALSE(Top());
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(UiSampleTest, Options) {
    const Ref<OptionsSample> options = Open<OptionsSample>(1);
    EXPECT_EQ(options->_sensitivity->GetValue(), 1.25f);
    const Vector2 handle = options->_volume->GetSlider()->GetObject().Position().XY();
    Swipe(handle, handle + Vector2{-600, 0});
    EXPECT_EQ(options->_volume->GetValue(), 0);
    Tap(options->_jump->GetObject().FindAllInChildren<RadioButtonGroupTemplate>()[1]);
    EXPECT_FALSE(options->_jump->GetValue());
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(UiSampleTest, Dialogs) {
    const Ref<DialogsSample> dialogs = Open<DialogsSample>(2);
    const auto answer = [&] { return dialogs->_answer->GetText().substr(16); };
    Tap(dialogs->_question);
    Press(1);
    EXPECT_EQ(answer(), LocalizedTexts::Common::Cancel());
    Tap(dialogs->_picture);
    Press(0);
    EXPECT_EQ(answer(), LocalizedTexts::Common::Ok());
    Tap(dialogs->_choices);
    Press(2);
    EXPECT_EQ(answer(), "Rust");
    Tap(dialogs->_form);
    Step(30);
    Tap(dialogs->_formDialog->GetCloseButton());
    EXPECT_FALSE(dialogs->_formDialog->IsVisible());
    EXPECT_EQ(ears.Take(),
              "SideTab; Click; DialogFadeIn; Click; Click; DialogFadeIn; Click; Click; DialogFadeIn; Click; "
              "Click; Close; ");
    Tap(dialogs->_overloaded);
    Step(30);
    Tap(Scenes::FindComponent<EmojiDialog>()->GetObject().FindInChildren<Button>());
    Step();
    EXPECT_FALSE(Scenes::FindComponent<EmojiDialog>());

    // What is behind a wait box can't be touched.
    Tap(dialogs->_work);
    EXPECT_EQ(Top()->Title(), LocalizedTexts::Dialogs::Processing());
    Tap(menu->_tabButtons[0]);
    EXPECT_TRUE(dialogs->IsOpen());
    EXPECT_TRUE(Loop::StepUntil([] { return !Top(); }, 120));
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
    Tap(dialogs->_failure);
    EXPECT_TRUE(Loop::StepUntil([] { return Top()->Title() == LocalizedTexts::Common::Error(); }, 120));
    Press(0);
    EXPECT_FALSE(Top());
}

TEST_F(UiSampleTest, Lists) {
    const Ref<ListsSample> lists = Open<ListsSample>(3);
    const Ref<FriendListSample> friends = lists->_friends->_friends;
    const Ref<ChatListSample> chat = lists->_friends->_chat;
    ASSERT_TRUE(Loop::StepUntil([&] { return friends->Content().size() == 50; }));
    Step();
    Tap(friends->GetViews()[3]->View);
    EXPECT_EQ(chat->Content().size(), 3);
    Tap(lists->_friends->_message);
    TypeText("Hello");
    PressKey(Key::Return);
    EXPECT_EQ(chat->Content().at(0), "You: Hello");
    // Down to the page that fails.
    const Vector2 low = friends->GetObject().Position().XY() + Vector2{0, -300};
    const Ref<Object> retry = friends->GetObject().FindDeep("RetryButton");
    for (int i = 0; i < 100 && !retry->IsActive(); ++i) Swipe(low, low + Vector2{0, 600}, 4);
    Step(120);
    Tap(*retry);
    ASSERT_TRUE(Loop::StepUntil([&] { return friends->Content().size() == 150; }));

    Tap(lists->_skinsTab);
    Step(60);
    Tap(lists->_skins->_skins->GetViews()[2]->View);
    EXPECT_EQ(lists->_skins->_skins->SelectedIndex(), 2);

    Tap(lists->_salesTab);
    Step(60);
    EXPECT_EQ(lists->_sales->_sales->ContentSize(), 10);
    Tap(*lists->_sales->GetObject().FindDeep("NextButton"));
    Step(60);
    EXPECT_EQ(lists->_sales->_sales->ContentSize(), 20);
    Tap(lists->_sales->GetObject().FindInChildren<SkinCellSample>());
    Press(0);
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

}  // namespace
}  // namespace game
