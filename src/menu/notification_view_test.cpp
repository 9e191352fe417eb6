#include "menu/notification_view.h"

#include "backend/services/friends/orvex_friend.h"
#include "ui/ui_test.h"

namespace game {
namespace {

TEST_F(UiTest, ANotificationGoesByItselfOrWhenItIsAnswered) {
    const Ref<NotificationView> view =
        Assets::Load<Object>("UI/Notification")->Clone(canvas)->Find<NotificationView>();
    const auto textOf = [&](const char* name) {
        return view->GetObject().FindDeep(name)->Find<Text>()->GetText();
    };
    const auto ann = std::make_shared<OrvexFriend>(), bob = std::make_shared<OrvexFriend>();
    ann->Name = "Ann";
    bob->Name = "Bob";
    std::string story;

    // The second one has its whole time, whatever was left to the first.
    view->ShowNewFriendshipRequest(ann);
    view->ActionHandler = [&] { story += "ann "; };
    Step(180);
    view->ShowNewFriendMessage(bob, "hi {0}");
    view->ActionHandler = [&] { story += "bob "; };
    EXPECT_EQ(textOf("PlayerName") + ": " + textOf("Message"), "Bob: hi {0}");
    Step(240);
    EXPECT_TRUE(view->IsVisible());
    Step(20);
    EXPECT_FALSE(view->IsVisible());

    // It is gone before the action runs, which may show another one.
    view->ShowNewFriendMessage(bob, "hi");
    view->ActionHandler = [&] {
        story += view->IsVisible() ? "visible " : "hidden ";
        view->ShowNewFriendshipRequest(ann);
    };
    Step(5);
    Tap(*view->GetObject().FindDeep("Open"));
    EXPECT_EQ(story, "hidden ");
    EXPECT_TRUE(view->IsVisible());
    EXPECT_EQ(textOf("PlayerName"), "Ann");

    // While an item is inspected, the menu is switched off, and somebody may write.
    canvas->SetActive(false);
    view->ShowNewFriendMessage(bob, "still there?");
    Step(10);
    canvas->SetActive(true);
    Step(260);
    EXPECT_FALSE(view->IsVisible());
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

}  // namespace
}  // namespace game
