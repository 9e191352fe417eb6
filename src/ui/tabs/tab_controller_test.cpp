/*
 * Checks how screens behave with a tab bar: what their class gives as its instance, which side
 * they come in from, where a full-screen one lies and how an overlay trades places with the menu's
 * tab. The test screens write each opening and closing into one shared story, as a name with a
 * plus or a minus. A test takes the story, which empties it, and so compares the order of events
 * since the last time.
 */
#include "ui/tabs/overlay_tab_controller.h"

#include "engine/assets/generated_template.h"
#include "ui/ui_test.h"

namespace game {
namespace {

std::string& Story() {
    static ClientLocal<std::string> story;
    return *story;
}

// Base can be exchanged, so that the same recording screen stands on TabController or, for
// ItemList, on OverlayTabController. T is handed on because the instance is kept for each T.
template <class T, template <class> class Base = TabController>
class Screen : public Base<T> {
public:
    Screen() { this->_animatorController = Assets::Load<StateMachine>("UI/Animations/Screen"); }
    int notifications = 0;
    int GetNotificationsCount() const override { return notifications; }
    void Notify(int count) {
        notifications = count;
        this->RaiseNewNotification();
    }
    // The animation that it came or went with.
    std::string Animation() const {
        for (const char* state : {"Open", "OpenLeft", "OpenRight", "Close"}) {
            if (this->GetAnimator()->CurrentState(0).Is(state)) return state;
        }
        return "";
    }
    void OnOpen() override { Story() += this->GetObject().Name() + "+ "; }
    void OnClose() override { Story() += this->GetObject().Name() + "- "; }
};

class Weapons : public Screen<Weapons> {};
class Skins : public Screen<Skins> {};
class Cases : public Screen<Cases> {
public:
    bool IsFullScreen() const override { return true; }
};
class ItemList : public Screen<ItemList, OverlayTabController> {};
// Gives Skins as its T without being one, so the cast in BecomeInstance yields null and Init
// throws.
class NotItself : public TabController<Skins> {
    void OnOpen() override {}
    void OnClose() override {}
};

class RootBar : public TabBar {
public:
    RootBar() { _rootTab = true; }
};

class TabControllerTest : public UiTest {
protected:
    template <class T>
    Ref<T> AddTab(const Ref<TabBar>& to) {
        const Ref<T> tab = Object::MakeWith<T>(ShortTypeName<T>(), screens);
        // The object needs a Button beside the SimpleTabButton, since GetButton requires one
        // there.
        to->Add(Object::Make("button", canvas)->Add<Button>()->GetObject().template Add<SimpleTabButton>(),
                tab);
        return tab;
    }
    std::string Take() { return std::exchange(Story(), ""); }

    Ref<Object> screens = Object::Make("Screens", canvas);
    Ref<TabBar> bar = Object::MakeWith<TabBar>("bar", canvas);
};

TEST_F(TabControllerTest, IsKnownByItsClassWhileItLives) {
    EXPECT_FALSE(Weapons::Instance());
    const Ref<Weapons> weapons = AddTab<Weapons>(bar);
    EXPECT_EQ(Weapons::Instance(), weapons);
    EXPECT_FALSE(Skins::Instance());
    EXPECT_THROW(Object::MakeWith<NotItself>("wrong")->Init(), InvalidCastException);

    bar->Select(weapons);
    Object::DestroyNow(Ref<Object>(&weapons->GetObject()));
    EXPECT_EQ(Take(), "Weapons+ Weapons- ");
    EXPECT_FALSE(Weapons::Instance());

    // One that leaves after its successor has come takes nothing with it.
    const Ref<Skins> old = AddTab<Skins>(bar), next = AddTab<Skins>(bar);
    // Init of the second screen has put it in the place of the first, so LeaveInstance finds
    // another object there and leaves it alone.
    Object::DestroyNow(Ref<Object>(&old->GetObject()));
    EXPECT_EQ(Skins::Instance(), next);
    // Neither screen was selected, so no closing may be recorded.
    EXPECT_EQ(Take(), "");
    EXPECT_EQ(log.Count("error"), 0);
}

TEST_F(TabControllerTest, ComesInFromItsSide) {
    const Ref<Weapons> weapons = AddTab<Weapons>(bar);
    const Ref<Skins> skins = AddTab<Skins>(bar);
    bar->Select(weapons);
    Step();
    EXPECT_EQ(weapons->Animation(), "Open");
    bar->Select(skins);
    Step();
    EXPECT_EQ(weapons->Animation(), "Close");
    EXPECT_EQ(skins->Animation(), "OpenRight");
    bar->Select(weapons);
    Step();
    EXPECT_EQ(weapons->Animation(), "OpenLeft");
    EXPECT_EQ(skins->Animation(), "Close");
    // Leaves time for the closing to run out, after which the object must be inactive.
    Step(60);
    EXPECT_TRUE(weapons->IsCanvasGroupVisible());
    EXPECT_FALSE(skins->GetObject().IsActive());
}

TEST_F(TabControllerTest, AFullScreenTabLiesAboveAll) {
    const Ref<Cases> cases = AddTab<Cases>(bar);
    // AddTab made it below Screens; it has moved to the canvas before it is opened.
    EXPECT_EQ(cases->GetObject().Parent(), canvas);
    EXPECT_FALSE(cases->IsBlockRaycasts());
    cases->Open();
    EXPECT_TRUE(cases->IsBlockRaycasts());
    EXPECT_TRUE(cases->Find<CanvasGroup>()->IgnoresParentGroups());
}

TEST_F(TabControllerTest, AnOverlayTakesThePlaceOfTheMenusTab) {
    const Ref<TabBar> root = Object::MakeWith<RootBar>("root", canvas);
    const Ref<Weapons> weapons = AddTab<Weapons>(root);
    const Ref<Skins> skins = AddTab<Skins>(root);
    const Ref<ItemList> items = GeneratedTemplate::Make<ItemList>(screens);
    // The overlay is added to no bar, so the test has to call Init itself.
    items->Init();
    root->Select(weapons);
    root->Select(skins);
    Take();

    items->Open();
    EXPECT_EQ(Take(), "Skins- ItemList+ ");
    items->GetCloseButton()->CloseHandler();
    // The order is turned round on the way back: the menu's tab opens first, then the overlay
    // closes.
    EXPECT_EQ(Take(), "Skins+ ItemList- ");
    items->Open();
    Take();
    // Choosing another tab must close the overlay without bringing back Skins, which it had
    // replaced.
    root->Select(weapons);
    EXPECT_FALSE(items->IsTabOpen());
    EXPECT_TRUE(weapons->IsOpen());
    EXPECT_FALSE(skins->IsOpen());
    Step();
    EXPECT_EQ(weapons->Animation(), "Open");

    // An overlay doesn't bring back a screen that is going with it.
    items->Open();
    Take();
    Object::DestroyNow(canvas);
    // Weapons had closed when the overlay opened; if the overlay brought it back here, the story
    // would hold "Weapons+ " too.
    EXPECT_EQ(Take(), "ItemList- ");
}

}  // namespace
}  // namespace game
