#include <gtest/gtest.h>

#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/assets/localization.h"
#include "engine/base/log.h"
#include "engine/base/task.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/test_touch.h"
#include "ui/dialogs/base_dialog.h"
#include "ui/dialogs/dialogs.h"

namespace game {
namespace {

class DialogTest : public testing::Test {
protected:
    // The buttons of a dialog from left to right, without the template.
    static std::vector<Ref<Button>> ButtonsOf(const Dialog& dialog) {
        return dialog.GetObject().FindAllInChildren<Button>();
    }
    static Ref<Object> Part(const Dialog& dialog, const char* name) {
        return dialog.GetObject().FindDeep(name);
    }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) Loop::Step(0.016f);
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(DialogTest, AQuestionIsAnsweredOnce) {
    for (const bool agrees : {true, false}) {
        const Task<bool> answer = Dialogs::Ask("Leave?", "The others play on");
        Step(2);
        const Ref<Dialog> dialog = Scenes::FindComponent<Dialog>();
        Tap(ButtonsOf(*dialog)[agrees ? 0 : 1]);
        Step(3);
        ASSERT_TRUE(answer.IsCompleted());
        EXPECT_EQ(answer.Result(), agrees);
        EXPECT_FALSE(dialog);
    }
}

TEST_F(DialogTest, ALongMessageLeavesTheButtonOnTheScreen) {
    std::string words;
    for (int i = 0; i < 300; ++i) words += "word ";
    const Ref<Dialog> dialog = Dialogs::Message("Title", words, "Fine", nullptr);
    Step(5);
    const Ref<Button> button = ButtonsOf(*dialog)[0];
    EXPECT_GT(RectPlacement::Of(*button).WorldCorners()[0].y, 0);
    Tap(button);
    EXPECT_TRUE(Loop::StepUntil([&] { return !dialog; }, 5));
}

TEST_F(DialogTest, AMessageCallsBackAndGoesInTheNextFrame) {
    int answers = 0;
    int frame = 0;
    const Ref<Dialog> dialog = Dialogs::Message("Title", "Text", "Fine", [&] {
        ++answers;
        frame = Time::FrameCount();
    });
    EXPECT_EQ(dialog->Title(), "Title");
    EXPECT_FALSE(Part(*dialog, "Progress")->IsActive());
    const std::vector<Ref<Button>> buttons = ButtonsOf(*dialog);
    ASSERT_EQ(buttons.size(), 1u);
    EXPECT_EQ(buttons[0]->GetObject().FindInChildren<Text>()->GetText(), "Fine");
    Step(2);

    buttons[0]->Clicked();
    EXPECT_TRUE(Loop::StepUntil([&] { return !dialog; }, 5));
    EXPECT_EQ(Time::FrameCount(), frame + 1);
    EXPECT_EQ(answers, 1);
    EXPECT_NE(dialog.Kept()->ActionButton(), nullptr);
    EXPECT_NE(dialog.Kept()->ActionButton(), Dialogs::Ok);

    const Ref<Dialog> silent = Dialogs::Message("Title", "Text", nullptr);
    Step(2);
    Tap(ButtonsOf(*silent)[0]);
    Step(3);
    EXPECT_FALSE(silent);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(DialogTest, AMessageGoesThoughItsActionFails) {
    const Ref<Dialog> dialog = Dialogs::Message("Title", "Text", [] { throw FormatException("no"); });
    Step(2);
    ButtonsOf(*dialog)[0]->Clicked();
    Step(3);
    EXPECT_FALSE(dialog);
    EXPECT_EQ(log.Count("error [Dialog] FormatException: no"), 1);
}

Task<> Ask(Ref<Dialog> dialog, DialogButtonRef* answer) {
    co_await dialog->ShowAndWait();
    *answer = dialog.Kept()->ActionButton();
}

TEST_F(DialogTest, AQuestionIsAwaitedAndAnsweredByIdentity) {
    Localization::SetLanguage("ru");
    const Ref<Dialog> dialog = Dialogs::Confirm("Leave?", "Really?");
    EXPECT_FALSE(dialog->IsVisible());
    DialogButtonRef answer;
    const Task<> task = Ask(dialog, &answer);
    EXPECT_TRUE(dialog->IsVisible());
    const std::vector<Ref<Button>> buttons = ButtonsOf(*dialog);
    ASSERT_EQ(buttons.size(), 2u);
    EXPECT_EQ(buttons[0]->GetObject().FindInChildren<Text>()->GetText(), LocalizedTexts::Common::Ok());
    EXPECT_EQ(buttons[0]->Find<Image>()->GetSprite()->Name(), "PositiveButton");
    EXPECT_EQ(buttons[1]->Find<Image>()->GetSprite()->Name(), "CommonButton");
    Step(2);

    // The later of two presses in one frame counts.
    buttons[0]->Clicked();
    buttons[1]->Clicked();
    Step(3);
    EXPECT_TRUE(task.IsCompleted());
    EXPECT_EQ(answer, Dialogs::Cancel);
}

TEST_F(DialogTest, AQuestionThatGoesWithItsSceneIsNotAwaitedForever) {
    const Ref<Dialog> dialog = Dialogs::Confirm("Leave?", "Really?");
    DialogButtonRef answer;
    const Task<> task = Ask(dialog, &answer);
    Step(2);
    Object::DestroyNow(Ref<Object>(&dialog->GetObject()));
    Step(3);
    EXPECT_TRUE(task.IsCompleted());
    EXPECT_EQ(answer, nullptr);
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(DialogTest, WaitsHaveNoButtonsAndGoOneByOne) {
    const Ref<Dialog> first = Dialogs::Wait("First", "Wait");
    const Ref<Dialog> second = Dialogs::Wait("Second", "Wait");
    EXPECT_TRUE(Part(*first, "Progress")->IsActive());
    EXPECT_FALSE(Part(*first, "Buttons")->IsActive());
    EXPECT_GT(second->GetObject().SiblingIndex(), first->GetObject().SiblingIndex());
    Step(5);
    first->Hide();
    Step(1);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second->IsVisible());
}

TEST_F(DialogTest, ThePanelGrowsWithTheThirdButton) {
    const Ref<Dialog> dialog = Dialogs::Create();
    RectPlacement& panel = RectPlacement::Of(*Part(*dialog, "Panel"));
    const float width = panel.Width();
    dialog->AddButtons({Dialogs::Ok, Dialogs::Cancel});
    EXPECT_EQ(panel.Width(), width);
    dialog->AddButtons({Dialogs::Cancel, Dialogs::Cancel});
    dialog->Show();
    Step(2);
    const float button = RectPlacement::Of(*ButtonsOf(*dialog)[0]).Width();
    EXPECT_EQ(panel.Width(), width + 2 * button);
    const Rect row = RectPlacement::Of(*Part(*dialog, "Buttons")).Area();
    for (const Ref<Button>& each : ButtonsOf(*dialog)) {
        EXPECT_GE(each->GetObject().LocalPosition().x - button / 2, row.x - 1);
        EXPECT_LE(each->GetObject().LocalPosition().x + button / 2, row.Right() + 1);
    }
}

TEST_F(DialogTest, ContentAndBackgroundCanBeSwitched) {
    const Ref<Dialog> dialog = Dialogs::Create();
    const Ref<Image> background = dialog->Find<Image>();
    const Colour own = background->GetColour();
    dialog->SetBackground(false);
    EXPECT_EQ(background->GetColour(), (Colour{0, 0, 0, 0}));
    dialog->SetBackground(true);
    EXPECT_EQ(background->GetColour(), own);

    dialog->SetContentSprite(Assets::Load<Sprite>("UI/Icons/Warning"));
    EXPECT_FALSE(Part(*dialog, "Panel")->FindDeep("Text")->IsActiveSelf());
    EXPECT_EQ(RectPlacement::Of(*Part(*dialog, "Picture")).Size(), (Vector2{96, 96}));
    dialog->SetContentText("text");
    EXPECT_FALSE(Part(*dialog, "Picture")->IsActiveSelf());
    EXPECT_THROW(dialog->Show(nullptr), ArgumentNullException);
}

TEST_F(DialogTest, TheNextSceneGetsAHostOfItsOwn) {
    const Ref<Dialog> dialog = Dialogs::Wait("Title", "Text");
    Scenes::SetReader([](const std::string&) { return true; });
    Scenes::Load("next");
    Step(1);
    EXPECT_FALSE(dialog);
    EXPECT_TRUE(Dialogs::Wait("Title", "Text")->IsVisible());
}

TEST_F(DialogTest, ABaseDialogComesToTheFrontOfItsCanvas) {
    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    const Ref<BaseDialog> dialog =
        Object::MakeWith<BaseDialog>("dialog", Object::Make("panel", Object::Make("screen", canvas)));
    dialog->Hide();
    const Ref<Object> above = Object::Make("above", canvas);
    dialog->Show();
    EXPECT_EQ(canvas->Child(canvas->ChildCount() - 1), Ref<Object>(&dialog->GetObject()));
}

}  // namespace
}  // namespace game
