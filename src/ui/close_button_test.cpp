#include "ui/close_button.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/test_touch.h"
#include "ui/canvas_utils.h"
#include "ui/quit_handler.h"

namespace game {
namespace {

class FakeScreen : public Component, public ITabController {
public:
    bool visible = true;
    bool IsFullScreen() const override { return false; }
    void Init() override {}
    void Open() override {}
    void Close() override {}
    void CanClose(Action<bool> answer) override { answer(true); }
    int GetNotificationsCount() const override { return 0; }
    bool IsCanvasGroupVisible() const override { return visible; }
    void SetTabBar(const Ref<TabBar>&) override {}
};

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

TEST_F(CloseButtonTest, TheBackKeyClosesAllThatIsVisible) {
    const Ref<FakeScreen> screen = Object::MakeWith<FakeScreen>("screen", canvas);
    Make(Object::Make("panel", Ref<Object>(&screen->GetObject())));
    const Ref<CloseButton> free = Make(canvas);
    Loop::Step(0.01f);
    PressKey(Key::Escape);
    EXPECT_EQ(closed, 2);
    screen->visible = false;
    PressKey(Key::Escape);
    EXPECT_EQ(closed, 3);
    free->Hide();
    PressKey(Key::Escape);
    EXPECT_EQ(closed, 3);
}

TEST_F(CloseButtonTest, ClicksSoundAlsoWithoutAHandler) {
    HeardSounds ears;
    const Ref<CloseButton> button = Make(canvas);
    Loop::Step(0.01f);
    Tap(button);
    EXPECT_EQ(closed, 1);
    button->CloseHandler = nullptr;
    Tap(button);
    PressKey(Key::Escape);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(ears.Take(), "Close; Close; ");

    // A button beside it is a second way to the handler.
    const Ref<CloseButton> both = Make(canvas);
    both->GetObject().Add<Button>();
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
    Object::DestroyNow(Ref<Object>(&QuitHandler::Instance()->GetObject()));
    Loop::Quit();
    EXPECT_EQ(closed, 1);
}

TEST_F(CloseButtonTest, FindsCanvases) {
    const Ref<Canvas> inner = Object::MakeWith<Canvas>("inner", canvas);
    EXPECT_EQ(CanvasUtils::GetCanvas(*Object::Make("widget", Ref<Object>(&inner->GetObject()))), inner);
    EXPECT_EQ(CanvasUtils::GetMainCanvas(), canvas->Find<Canvas>());
    Object::DestroyNow(canvas->Find<Canvas>());
    EXPECT_THROW(CanvasUtils::GetMainCanvas(), InvalidOperationException);
}

}  // namespace
}  // namespace game
