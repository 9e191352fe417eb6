/*
 * Exercises CloseButton by back key and by click, and with it QuitHandler and CanvasUtils. The
 * fixture owns a client with one canvas, and Make adds a button whose handler counts in closed
 * unless a test replaces it. Loop::Step comes before the first input, so that new objects have
 * started.
 */
#include "ui/close_button.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/test_touch.h"
#include "ui/canvas_utils.h"
#include "ui/dialogs/dialogs.h"
#include "ui/quit_handler.h"

namespace game {
namespace {

class CloseButtonTest : public testing::Test {
protected:
    Ref<CloseButton> Make(const Ref<Object>& parent) {
        const Ref<Object> object = Object::Make("close", parent);
        object->Add<Image>();
        const Ref<CloseButton> button = object->Add<CloseButton>();
        button->CloseHandler = [this] { ++closed; };
        return button;
    }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Object> canvas{&Object::MakeWith<Canvas>("Canvas")->GetObject()};
    int closed = 0;
};

// Each closes itself with the key.
TEST_F(CloseButtonTest, TheBackKeyClosesOneThingAtATime) {
    std::string story;
    const auto press = [&] {
        PressKey(Key::Escape);
        return std::exchange(story, "");
    };
    const auto open = [&](const char* name) {
        const Ref<Object> screen = Object::Make(name, canvas);
        RectPlacement::Of(*screen).FillParent();
        screen->Add<Image>();
        // Switching the screen off takes its close button out of the running, so the next press
        // reaches the screen beneath.
        Make(screen)->CloseHandler = [&story, screen] {
            story += screen->Name();
            screen->SetActive(false);
        };
        return screen;
    };
    open("a");
    open("b");
    const Ref<Object> closing = open("c");
    // A screen that no longer blocks the pointer is passed over by the key, so c never enters the
    // story and b is next.
    closing->Add<CanvasGroup>()->SetBlocksPointer(false);
    Loop::Step(0.01f);
    const Ref<Dialog> question = Dialogs::Confirm("Leave?", "");
    question->Show([&](const DialogButtonRef& button) { story += button == Dialogs::Cancel ? "no" : "yes"; });
    EXPECT_EQ(press(), "no");
    // The waiting dialog holds the key without closing, so nothing reaches the screens until Hide.
    const Ref<Dialog> wait = Dialogs::Wait("Please wait", "");
    EXPECT_EQ(press(), "");
    wait->Hide();
    EXPECT_EQ(press(), "b");
    EXPECT_EQ(press(), "a");
    EXPECT_EQ(press(), "");
}

TEST_F(CloseButtonTest, ClicksSoundAlsoWithoutAHandler) {
    HeardSounds ears;
    const Ref<CloseButton> button = Make(canvas);
    Loop::Step(0.01f);
    Tap(button);
    EXPECT_EQ(closed, 1);
    // Without a handler a tap still sounds but the key is silent, so two taps and a key press give
    // two sounds.
    button->CloseHandler = nullptr;
    Tap(button);
    PressKey(Key::Escape);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(ears.Take(), "Close; Close; ");

    // A button beside it is a second way to the handler.
    const Ref<CloseButton> both = Make(canvas);
    both->GetObject().Add<Button>();
    // OnStart hooks up the Button in this step; then one tap closes both ways, taking the count
    // from 1 to 3.
    Loop::Step(0.01f);
    Tap(both);
    EXPECT_EQ(closed, 3);
}

TEST_F(CloseButtonTest, QuitHandlerCallsEachListenerOnce) {
    const Action<> listener = [this] { ++closed; };
    QuitHandler::Instance()->AddListener(listener);
    QuitHandler::Instance()->AddListener(listener);
    Loop::Quit();
    EXPECT_EQ(closed, 1);
    // With the handler's object gone, quitting no longer reaches the listener and the count stays
    // 1.
    Object::DestroyNow(Ref<Object>(&QuitHandler::Instance()->GetObject()));
    Loop::Quit();
    EXPECT_EQ(closed, 1);
}

TEST_F(CloseButtonTest, FindsCanvases) {
    const Ref<Canvas> inner = Object::MakeWith<Canvas>("inner", canvas);
    EXPECT_EQ(CanvasUtils::GetCanvas(*Object::Make("widget", Ref<Object>(&inner->GetObject()))), inner);
    EXPECT_EQ(CanvasUtils::GetMainCanvas(), canvas->Find<Canvas>());
    // Only the component goes: the object is still found by name, so the missing canvas is what
    // throws.
    Object::DestroyNow(canvas->Find<Canvas>());
    EXPECT_THROW(CanvasUtils::GetMainCanvas(), InvalidOperationException);
}

}  // namespace
}  // namespace game
