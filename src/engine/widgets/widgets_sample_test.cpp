#include "engine/widgets/widgets_sample.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/widgets/test_touch.h"

namespace game {
namespace {

// Uses the file that "./run --sample chat" shows in a window.
TEST(WidgetsSampleTest, TakesTapsTextScrollingAndTheBackKey) {
    Client client;
    const Client::Scope scope(client);
    CapturedLog log;
    const Ref<ChatSample> chat = ChatSample::Make();
    const Ref<CanvasGroup> group = chat->Find<CanvasGroup>();
    Loop::Step(1.0f / 60);
    Loop::Step(1.0f / 60);
    EXPECT_LT(group->Alpha(), 1);
    EXPECT_TRUE(Loop::StepUntil([&] { return group->Alpha() == 1; }, 30));
    ASSERT_EQ(chat->LineCount(), 4);

    Tap(chat->_field);
    TypeText("hello");
    Tap(chat->_sendButton);
    EXPECT_EQ(chat->LineCount(), 6);
    EXPECT_EQ(chat->_field->GetText(), "");
    Tap(chat->_answers);
    Tap(chat->_field);
    for (int i = 0; i < 20; ++i) {
        TypeText("and again");
        PressKey(Key::Return);
        Tap(chat->_field);
    }
    EXPECT_EQ(chat->LineCount(), 26);
    EXPECT_EQ(chat->_lines->VerticalPosition(), 0);
    const Vector3 middle = chat->_lines->GetObject().Position();
    Swipe(middle.XY(), middle.XY() - Vector2{0, 200});
    EXPECT_GT(chat->_lines->VerticalPosition(), 0.05f);

    // The drag has ended the edit, which the key would end first.
    EXPECT_FALSE(chat->_field->IsEditing());
    PressKey(Key::Escape);
    EXPECT_FALSE(chat->IsOpen());
    EXPECT_TRUE(Loop::StepUntil([&] { return !chat->GetObject().IsActiveSelf(); }, 30));
    Tap(chat->_openButton);
    EXPECT_TRUE(chat->GetObject().IsActiveSelf());
    // The sound of buttons is the game's, which isn't here.
    EXPECT_EQ(log.Count("error"), log.Count("ButtonClickPlay")) << log.Text();
}

}  // namespace
}  // namespace game
