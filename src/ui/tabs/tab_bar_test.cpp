/*
 * Tests TabBar with fakes that write what is done to them into one shared Story, so a comparison
 * covers the calls and their order alike. AddTab puts a button and a screen on one named object
 * and adds them to the bar; Take returns the story so far and empties it. The tests then select
 * tabs by click or by call and check the story, the indices and the state of the buttons.
 */
#include "ui/tabs/tab_bar.h"

#include <gtest/gtest.h>

#include "core/world/component_extensions.h"
#include "engine/base/log.h"

namespace game {
namespace {

// A screen whose answers the test chooses through its fields. With asksLater it keeps the bar's
// callback in answer, so that the test can reply after the bar has moved on.
class FakeTab : public Component, public ITabController {
public:
    static inline ClientLocal<std::string> Story;
    bool fullScreen = false;
    bool asksLater = false;
    bool mayClose = true;
    int notifications = 0;
    Action<bool> answer;
    Ref<TabBar> bar;

    void Tell(const char* what) { *Story += GetObject().Name() + what + " "; }
    bool IsFullScreen() const override { return fullScreen; }
    void Init() override { Tell(".init"); }
    void Open() override { Tell(".open"); }
    void Close() override { Tell(".close"); }
    void CanClose(Action<bool> newAnswer) override {
        if (asksLater) {
            answer = newAnswer;
        } else {
            newAnswer(mayClose);
        }
    }
    int GetNotificationsCount() const override { return notifications; }
    bool IsCanvasGroupVisible() const override { return true; }
    void SetTabBar(const Ref<TabBar>& newBar) override { bar = newBar; }
};

// Starts open and notes its own closing, so a second round of CloseOverlays passes it by until the
// test opens it again.
class FakeOverlay : public Component, public IOverlayController {
public:
    bool open = true;
    bool IsTabOpen() const override { return open; }
    void CloseHandler() override {
        open = false;
        *FakeTab::Story += "overlay.close ";
    }
};

class FakeTabButton : public TabButton {
public:
    bool selected = false;
    // Starts at a value no test sets, so that a 0 proves the bar has passed a count.
    int count = -1;
    void SetSelected(bool value) override { selected = value; }
    void SetNotificationCount(int value) override { count = value; }
    Ref<Button> GetButton() const override { return GetRequiredComponent<Button>(*this); }
};

class RootTabBar : public TabBar {
public:
    // Set in the constructor, because OnCreate reads it to decide whether to register the bar.
    RootTabBar() { _rootTab = true; }
};

class TabBarTest : public testing::Test {
protected:
    struct Tab {
        Ref<FakeTabButton> button;
        Ref<FakeTab> screen;
    };
    Tab AddTab(const char* name) {
        const Ref<Object> object = Object::Make(name);
        // The button has to be on the object before the bar's Add, which asks for it through
        // GetButton.
        object->Add<Button>();
        Tab tab{object->Add<FakeTabButton>(), object->Add<FakeTab>()};
        bar->Add(tab.button, tab.screen);
        return tab;
    }
    std::string Take() { return std::exchange(*FakeTab::Story, ""); }

    Client client;
    // Members are built in this order, so the scope is entered before the bar is made.
    Client::Scope scope{client};
    CapturedLog log;
    Ref<TabBar> bar = Object::MakeWith<TabBar>("bar");
};

TEST_F(TabBarTest, SwitchesByTheButtonsOnceTheOpenTabAgrees) {
    // The declarations are evaluated from left to right, which gives a, b and c the indices 0, 1
    // and 2.
    const Tab a = AddTab("a"), b = AddTab("b"), c = AddTab("c");
    EXPECT_EQ(Take(), "a.init b.init c.init ");
    EXPECT_EQ(b.screen->bar, bar);
    EXPECT_EQ(bar->GetByIndex(1), b.screen);
    EXPECT_FALSE(bar->GetByIndex(3));
    EXPECT_FALSE(bar->GetByIndex(-1));

    // The first selection moves no index.
    c.button->GetButton()->Clicked();
    c.button->GetButton()->Clicked();
    // Opened once only: the second click hits the tab that is already open.
    EXPECT_EQ(Take(), "c.open ");
    EXPECT_EQ(bar->TabIndex(), 0);
    b.button->GetButton()->Clicked();
    EXPECT_EQ(Take(), "c.close b.open ");
    EXPECT_EQ(bar->TabIndex(), 1);
    EXPECT_TRUE(b.button->selected);
    EXPECT_FALSE(c.button->selected);

    b.screen->mayClose = false;
    // The default tab is a, added first. It goes through the same question, and b refuses.
    bar->SelectDefaultTab();
    EXPECT_EQ(Take(), "");
    EXPECT_TRUE(b.button->selected);
    EXPECT_EQ(bar->CurrentController(), b.screen);

    b.screen->asksLater = true;
    bar->Select(a.screen);
    // Nothing closes or opens until the kept answer is given.
    EXPECT_EQ(Take(), "");
    b.screen->answer(true);
    EXPECT_EQ(Take(), "b.close a.open ");
    EXPECT_EQ(bar->PreviousTabIndex(), 1);
    EXPECT_EQ(bar->TabIndex(), 0);

    // The answer comes when no tab is open any more.
    a.screen->asksLater = true;
    bar->Select(c.screen);
    bar->Unselect();
    a.screen->answer(true);
    // The close is Unselect's. With no current tab left, the late answer only opens c and moves no
    // index, so TabIndex stays 0 although c is at 2.
    EXPECT_EQ(Take(), "a.close c.open ");
    EXPECT_EQ(bar->TabIndex(), 0);
}

TEST_F(TabBarTest, FullScreenControllersOpenAboveAndOverlaysGo) {
    const Tab a = AddTab("a"), full = AddTab("full");
    full.screen->fullScreen = true;
    // Would block any switch that asks, so it shows below that a full-screen controller opens
    // without asking.
    a.screen->mayClose = false;
    const Ref<FakeOverlay> overlay = Object::MakeWith<FakeOverlay>("overlay");
    const Ref<FakeOverlay> gone = Object::MakeWith<FakeOverlay>("gone");
    bar->OverlayControllers = {gone, overlay};
    // Leaves an empty reference at the front of the list, which CloseOverlays has to step over to
    // reach the other.
    Object::DestroyNow(Ref<Object>(&gone->GetObject()));
    Take();

    bar->SelectDefaultTab();
    EXPECT_EQ(Take(), "overlay.close a.open ");
    overlay->open = true;
    bar->Select(a.screen);
    // Selecting the open tab returns before the overlays are looked at, so this one stays open.
    EXPECT_EQ(Take(), "");
    bar->Select(full.screen);
    EXPECT_EQ(Take(), "overlay.close full.open ");
    EXPECT_EQ(bar->CurrentController(), a.screen);
    EXPECT_TRUE(a.button->selected);
    EXPECT_FALSE(full.button->selected);
}

TEST_F(TabBarTest, BadgesFollowTheirControllers) {
    const Tab a = AddTab("a"), b = AddTab("b");
    // Add shows the count at once, without waiting for an event.
    EXPECT_EQ(a.button->count, 0);
    a.screen->notifications = b.screen->notifications = 3;
    a.screen->NewNotificationEvent();
    EXPECT_EQ(a.button->count, 3);
    // Has 3 as well, but its controller raised no event, so its badge still shows the count from
    // Add.
    EXPECT_EQ(b.button->count, 0);
}

TEST_F(TabBarTest, RefusesWhatIsMissing) {
    // No tab was added, so the default controller is null.
    EXPECT_THROW(bar->SelectDefaultTab(), ArgumentNullException);
    EXPECT_THROW(bar->Add(nullptr, Object::MakeWith<FakeTab>("a")), ArgumentNullException);
    EXPECT_THROW(bar->Add(Object::MakeWith<FakeTabButton>("a"), nullptr), ArgumentNullException);
    // Both arguments are checked before Init, so the valid screen was never touched.
    EXPECT_EQ(Take(), "");
}

TEST_F(TabBarTest, OneRootBarAtATime) {
    const Ref<RootTabBar> first = Object::MakeWith<RootTabBar>("first");
    EXPECT_EQ(*TabBar::RootTab, first);
    Object::MakeWith<RootTabBar>("second");
    EXPECT_EQ(*TabBar::RootTab, first);
    // The exception from OnCreate ends up in the log and doesn't reach the test.
    EXPECT_EQ(log.Count("RootTab already set"), 1);
    // Frees the place, so the third bar can register.
    Object::DestroyNow(Ref<Object>(&first->GetObject()));
    const Ref<RootTabBar> third = Object::MakeWith<RootTabBar>("third");
    EXPECT_EQ(*TabBar::RootTab, third);
}

}  // namespace
}  // namespace game
